/*
 * Builds the label and value rows that describe a flat. `estateDetailRows` collects one text per
 * property, using the small helpers for areas, rooms, floors and facilities, and an empty text
 * stands for "not known". A single filter at the end drops those rows, so a helper only has to
 * return an empty text to leave its row out.
 */
import { groupDigits, toPyeong } from '~/common/amount'
import type { UsedEstateInfo } from '~/data/usedGoods/scene'
import { t } from '~/texts/translate'
import { codeLabel } from './codeLabel'
import type { FeedItem } from './feedItem'
import type { InfoRow } from './itemTexts'

/**
 * The given pyeong goes before the computed one: 84 and 25 make "84㎡ · 25평", while 84 and 0 leave
 * the conversion to `toPyeong`. Without square metres there is no text, even if the pyeong is
 * known.
 */
const areaText = (sqm: number, pyeong: number): string =>
  sqm > 0 ? `${sqm}㎡ · ${pyeong > 0 ? pyeong : toPyeong(sqm)}평` : ''

/**
 * One known number is enough for the row; the other is then written as 0.
 */
const roomsText = ({ roomCount, bathroomCount }: UsedEstateInfo): string =>
  roomCount > 0 || bathroomCount > 0
    ? [
        t('usedDetail.estate.roomCount', { count: roomCount }),
        t('usedDetail.estate.bathCount', { count: bathroomCount }),
      ].join(' / ')
    : ''

/**
 * An unknown part shows as 0 here too: 3 and 0 make "3층 / 0층".
 */
const floorText = ({ floorCurrent, floorTotal }: UsedEstateInfo): string =>
  floorCurrent > 0 || floorTotal > 0 ? `${floorCurrent}층 / ${floorTotal}층` : ''

const facilitiesText = ({ facilityLabels, facilityList }: UsedEstateInfo): string => {
  // Ready labels replace the codes as a whole; the two lists are never mixed. A code that
  // `codeLabel` doesn't know gives an empty text, which the filter drops before the dots are set.
  const labels = facilityLabels.length
    ? facilityLabels
    : facilityList.map((code) => codeLabel('estate.facilities', code))
  return labels.filter(Boolean).join(' · ')
}

/** What is known of a flat, the most telling first. The units are written alike in both languages. */
export function estateDetailRows({
  saleScene,
  estate,
  tradeStatus,
  tradeStatusLabel,
}: FeedItem): InfoRow[] {
  // Items of other scenes have no rows, and neither has a flat without its estate data.
  if (saleScene !== 'real_estate' || !estate) return []
  const label = (group: string, code: string) => codeLabel(`estate.${group}`, code)
  const { direction, maintenanceFee } = estate
  // The order of the keys is the order of the rows, and each key is also the last part of its
  // label's translation key, so renaming one changes which label is looked up. A label from the
  // backend goes before the text of a code; for `direction` the raw value is kept if its code is
  // unknown.
  const values = {
    tradeKind: estate.tradeKindLabel || label('tradeKinds', estate.tradeKind),
    buildingUsage: estate.buildingUsage,
    supplyArea: areaText(estate.supplyAreaSqm, estate.supplyAreaPyeong),
    privateArea: areaText(estate.privateAreaSqm, estate.privateAreaPyeong),
    roomsAndBaths: roomsText(estate),
    floor: floorText(estate),
    direction: label('directions', direction) || direction,
    maintenanceFee: maintenanceFee > 0 ? `${groupDigits(maintenanceFee)}원` : '',
    approvalDate: estate.approvalDate,
    loanAvailable: estate.loanAvailableLabel || label('loanOptions', estate.loanAvailable),
    moveIn: estate.moveInText,
    petAllowed: estate.petAllowedLabel || label('availability', estate.petAllowed),
    parking: estate.parkingAvailableLabel || label('availability', estate.parkingAvailable),
    facilities: facilitiesText(estate),
    status: tradeStatusLabel || label('tradeStatuses', tradeStatus),
  }
  // Values are trimmed before the filter, so a text of spaces counts as empty and its row is
  // dropped.
  return Object.entries(values)
    .map(([name, value]) => ({ label: t(`usedDetail.estate.${name}`), value: value.trim() }))
    .filter(({ value }) => value)
}
