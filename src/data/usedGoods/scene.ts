/*
 * Sorts listings into things, cars and flats, and reads the details of a car or flat from a row.
 * `findKind` knows a scene by its names, and the first two functions narrow its answer to the
 * kinds that are used goods. `mapScene` settles the scene of a row first, where a few known titles
 * overrule what was sent, and then builds the details for that scene alone. So at most one of
 * `vehicle` and `estate` is set.
 */
import { findKind, kinds } from '~/config/kinds'
import { asArray, asRecord, numberIn, parseListField, textIn, textOf, toNumber } from '../values'

/** Used goods, cars and flats are one kind of listing; the scene tells them apart. */
export type SaleScene = 'personal_used' | 'used_car' | 'real_estate'

/** What neighbours sell for themselves is a car, a flat or a used thing. */
export function usedKindOf(scene: unknown): 'usedThing' | 'car' | 'flat' {
  // A scene of another kind, or one `findKind` can't place, counts as a used thing here, while
  // `normalizeUsedSaleScene` answers it with empty text.
  const kind = findKind(scene)
  return kind === 'car' || kind === 'flat' ? kind : 'usedThing'
}

/** From any of its names; empty for anything that is no scene. */
export function normalizeUsedSaleScene(value: unknown): SaleScene | '' {
  // All names of a kind are reduced to the first in its `wire` list, so the order of that list in
  // the config matters.
  const kind = findKind(value)
  return kind === 'usedThing' || kind === 'car' || kind === 'flat' ? kinds[kind].wire[0] : ''
}

/**
 * White space is dropped on both sides of the comparison, so "恒达 小区" still matches "恒达小区". This
 * has to stand above `ESTATE_TITLES`, which calls it while the module loads.
 */
const compact = (text: string): string => text.replace(/\s/g, '')

/** Flats that were listed as something else, known by their titles. */
const ESTATE_TITLES = [
  '出售医院',
  '恒达小区',
  '百货 延边医院 永乐小区3楼 135平 三室两卫延一延二',
].map(compact)

/**
 * A known title may stand anywhere within the listing's own: "恒达小区 3楼" counts too. No entry may be
 * blank, since every text contains the empty one and all listings would become flats.
 */
function isForcedRealEstateTitle(title: unknown): boolean {
  const text = compact(textOf(title))
  return ESTATE_TITLES.some((known) => text.includes(known))
}

export interface UsedVehicleInfo {
  bodyType: string
  modelYear: string
  /** Year and month. */
  registrationDate: string
  /**
   * 0 also when the row has no readable number, so an unstated mileage can't be told from a real
   * 0.
   */
  mileageKm: number
  displacementCc: number
  fuelType: string
  transmission: string
  optionList: string[]
  /** Labels come with an item's detail only. */
  bodyTypeLabel: string
  fuelTypeLabel: string
  transmissionLabel: string
  optionLabels: string[]
}

export interface UsedEstateInfo {
  /** "sale" or "monthly_rent". */
  tradeKind: string
  buildingUsage: string
  /** Areas can be NaN: sellers write them as they like. */
  supplyAreaSqm: number
  supplyAreaPyeong: number
  privateAreaSqm: number
  privateAreaPyeong: number
  roomCount: number
  bathroomCount: number
  floorCurrent: number
  floorTotal: number
  direction: string
  maintenanceFee: number
  approvalDate: string
  loanAvailable: string
  moveInText: string
  petAllowed: string
  parkingAvailable: string
  facilityList: string[]
  /** Labels come with an item's detail only. */
  tradeKindLabel: string
  loanAvailableLabel: string
  petAllowedLabel: string
  parkingAvailableLabel: string
  facilityLabels: string[]
}

/**
 * Codes may come as a list, its JSON text or a text with commas. The second filter drops entries
 * without a text, such as records.
 */
const codes = (value: unknown): string[] => parseListField(value).map(textOf).filter(Boolean)
/**
 * Unlike codes, labels are not split: the text "a, b" stays one label in a list of one.
 */
const labels = (value: unknown): string[] => asArray(value).map(textOf).filter(Boolean)

const mapVehicle = (row: unknown): UsedVehicleInfo => ({
  bodyType: textIn(row, 'car_body_type'),
  modelYear: textIn(row, 'car_model_year'),
  registrationDate: textIn(row, 'car_registration_date'),
  mileageKm: numberIn(row, 'car_mileage_km'),
  displacementCc: numberIn(row, 'car_displacement_cc'),
  fuelType: textIn(row, 'car_fuel_type') || 'unknown',
  transmission: textIn(row, 'car_transmission') || 'automatic',
  optionList: codes(asRecord(row).car_option_list),
  bodyTypeLabel: textIn(row, 'car_body_type_label'),
  fuelTypeLabel: textIn(row, 'car_fuel_type_label'),
  transmissionLabel: textIn(row, 'car_transmission_label'),
  optionLabels: labels(asRecord(row).car_option_labels),
})

/**
 * `numberIn` would turn unreadable text into 0; here it stays NaN, so "85.5" gives 85.5 and "about
 * 85" gives NaN. The `|| 0` makes an absent area 0, for which `toNumber` would otherwise give the
 * NaN as well.
 */
const area = (row: unknown, name: string): number => toNumber(asRecord(row)[name] || 0, NaN)

/**
 * The trade kind is handed in because a flat known by its title must not take it from the row.
 * Unanswered questions about loans, pets and parking get a code of their own rather than empty
 * text.
 */
const mapEstate = (row: unknown, tradeKind: string): UsedEstateInfo => ({
  tradeKind,
  buildingUsage: textIn(row, 'estate_building_usage'),
  supplyAreaSqm: area(row, 'estate_supply_area_sqm'),
  supplyAreaPyeong: area(row, 'estate_supply_area_pyeong'),
  privateAreaSqm: area(row, 'estate_private_area_sqm'),
  privateAreaPyeong: area(row, 'estate_private_area_pyeong'),
  roomCount: numberIn(row, 'estate_room_count'),
  bathroomCount: numberIn(row, 'estate_bathroom_count'),
  floorCurrent: numberIn(row, 'estate_floor_current'),
  floorTotal: numberIn(row, 'estate_floor_total'),
  direction: textIn(row, 'estate_direction'),
  maintenanceFee: numberIn(row, 'estate_maintenance_fee'),
  approvalDate: textIn(row, 'estate_approval_date'),
  loanAvailable: textIn(row, 'estate_loan_available') || 'check_required',
  moveInText: textIn(row, 'estate_move_in_text'),
  petAllowed: textIn(row, 'estate_pet_allowed') || 'consult',
  parkingAvailable: textIn(row, 'estate_parking_available') || 'consult',
  facilityList: codes(asRecord(row).estate_facility_list),
  tradeKindLabel: textIn(row, 'estate_trade_kind_label'),
  loanAvailableLabel: textIn(row, 'estate_loan_available_label'),
  petAllowedLabel: textIn(row, 'estate_pet_allowed_label'),
  parkingAvailableLabel: textIn(row, 'estate_parking_available_label'),
  facilityLabels: labels(asRecord(row).estate_facility_labels),
})

export interface UsedScene {
  /** A `SaleScene`, unless the backend has a new one. */
  saleScene: string
  vehicle: UsedVehicleInfo | null
  estate: UsedEstateInfo | null
}

export function mapScene(row: unknown): UsedScene {
  const isForced = isForcedRealEstateTitle(asRecord(row).items_name)
  // A scene that isn't known here is kept as it was sent, and the row then has neither vehicle nor
  // estate.
  const saleScene = isForced ? 'real_estate' : textIn(row, 'personal_sale_scene') || 'personal_used'
  // A row with "monthly_rent" keeps it, unless its title forced it to be a flat: then the first
  // half is false and "sale" is taken, as it is for a missing kind.
  const tradeKind = (!isForced && textIn(row, 'estate_trade_kind')) || 'sale'
  return {
    saleScene,
    vehicle: saleScene === 'used_car' ? mapVehicle(row) : null,
    estate: saleScene === 'real_estate' ? mapEstate(row, tradeKind) : null,
  }
}
