import { parseAmountText } from '~/common/amount'
import { t } from '~/texts/translate'
import type { ChosenPlace } from '../places'
import {
  emptyUsedForm,
  readUsedForm,
  sendUsedForm,
  type UsedForm,
  type UsedItemKey,
} from './publish'
import type { UsedEstateInfo } from './scene'

/** Codes as in `config/usedCodes`, numbers as they were typed. */
interface FlatFacts {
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

export interface FlatForm extends UsedForm, FlatFacts {}

const typed = (number: number | undefined) => String(number || '')

const toFacts = (flat?: UsedEstateInfo | null, tradeStatus = 'available'): FlatFacts => ({
  tradeKind: flat?.tradeKind ?? 'sale',
  tradeStatus,
  buildingUsage: flat?.buildingUsage ?? '',
  supplyAreaSqm: typed(flat?.supplyAreaSqm),
  privateAreaSqm: typed(flat?.privateAreaSqm),
  roomCount: typed(flat?.roomCount),
  bathroomCount: typed(flat?.bathroomCount),
  floorCurrent: typed(flat?.floorCurrent),
  floorTotal: typed(flat?.floorTotal),
  direction: flat?.direction ?? '',
  maintenanceFee: typed(flat?.maintenanceFee),
  moveIn: flat?.moveInText ?? '',
  petAllowed: flat?.petAllowed ?? 'possible',
  parkingAvailable: flat?.parkingAvailable ?? 'impossible',
  facilities: flat?.facilityList ?? [],
})

export const emptyFlat = (place: ChosenPlace): FlatForm => ({
  ...emptyUsedForm(place),
  ...toFacts(),
})

export const readFlat = (edited: UsedItemKey): Promise<FlatForm> =>
  readUsedForm(
    edited,
    ({ estate, tradeStatus }) => toFacts(estate, tradeStatus),
    emptyFlat({ text: '' }),
  )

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
