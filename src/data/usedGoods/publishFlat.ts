/*
 * Holds the form for offering a flat and turns it into the fields that are sent. A form begins
 * with `emptyFlat` and keeps what was typed as text while it is edited. Only `sendFlat` makes
 * numbers of it, with `parseAmountText`, and hands them to `sendUsedForm` together with the form
 * itself.
 */
import { parseAmountText } from '~/common/amount'
import { t } from '~/texts/translate'
import type { ChosenPlace } from '../places'
import { emptyUsedForm, sendUsedForm, type UsedForm } from './publish'

/** Codes as in `config/usedCodes`, numbers as they were typed. */
export interface FlatForm extends UsedForm {
  tradeKind: string
  tradeStatus: string
  buildingUsage: string
  supplyAreaSqm: string
  privateAreaSqm: string
  roomCount: string
  bathroomCount: string
  floorCurrent: string
  floorTotal: string
  direction: string
  maintenanceFee: string
  /** A day. */
  moveIn: string
  petAllowed: string
  parkingAvailable: string
  facilities: readonly string[]
}

/**
 * The common fields are spread first, so that a flat's own default wins where both have a field of
 * the same name.
 */
export const emptyFlat = (place: ChosenPlace): FlatForm => ({
  ...emptyUsedForm(place),
  tradeKind: 'sale',
  tradeStatus: 'available',
  buildingUsage: '',
  supplyAreaSqm: '',
  privateAreaSqm: '',
  roomCount: '',
  bathroomCount: '',
  floorCurrent: '',
  floorTotal: '',
  direction: '',
  maintenanceFee: '',
  moveIn: '',
  petAllowed: 'possible',
  parkingAvailable: 'impossible',
  facilities: [],
})

/**
 * An emptied choice is empty text, not undefined, so `||` is needed for pets and parking to fall
 * back to the codes `emptyFlat` begins with. The other choices go out as they stand, even when
 * empty.
 */
export const sendFlat = (form: FlatForm): Promise<void> =>
  sendUsedForm(form, {
    sale_scene: 'real_estate',
    cate_id: 0,
    cate_name: t('publish.types.realEstate'),
    estate_trade_kind: form.tradeKind,
    estate_trade_status: form.tradeStatus,
    estate_building_usage: form.buildingUsage,
    estate_supply_area_sqm: parseAmountText(form.supplyAreaSqm),
    estate_private_area_sqm: parseAmountText(form.privateAreaSqm),
    estate_room_count: parseAmountText(form.roomCount),
    estate_bathroom_count: parseAmountText(form.bathroomCount),
    estate_floor_current: parseAmountText(form.floorCurrent),
    estate_floor_total: parseAmountText(form.floorTotal),
    estate_direction: form.direction,
    estate_maintenance_fee: parseAmountText(form.maintenanceFee),
    estate_move_in_text: form.moveIn,
    estate_pet_allowed: form.petAllowed || 'possible',
    estate_parking_available: form.parkingAvailable || 'impossible',
    estate_facility_list: form.facilities,
  })
