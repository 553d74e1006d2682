/*
 * Keeps the places where sellers hand things over and answers the calls that list, change and
 * delete them. All members' places are in one list, so each action narrows it to the caller,
 * through `addressesOf` or `ownAddress`. `showAddress` turns an entry into the field names that
 * clients get.
 */
import { showCategories } from './usedGoods/categories'
import type { Member } from './members'
import { members, number, ok, refuse, text, type Actions, type Call } from './wire'
import { stateOf, type World } from './world'

/** Where a seller likes to hand things over. */
interface TradeAddress {
  id: number
  memberId: number
  name: string
  phone: string
  isDefault: boolean
  cityId: number
  /**
   * Ids and names are stored side by side and neither is derived from the other, so a move to
   * another area has to bring both.
   */
  areaId: number
  city: string
  area: string
  street: string
}

const addresses = stateOf((): TradeAddress[] => [
  {
    id: 1,
    memberId: 101,
    name: '林小梅',
    phone: '13700000101',
    isDefault: true,
    cityId: 1,
    areaId: 101,
    city: '延吉',
    area: '北大区',
    street: '北大早市东门',
  },
  {
    id: 2,
    memberId: 101,
    name: '林小梅',
    phone: '13700000101',
    isDefault: false,
    cityId: 1,
    areaId: 113,
    city: '延吉',
    area: '延大区',
    street: '大学正门公交站',
  },
  {
    id: 3,
    memberId: 103,
    name: '赵明',
    phone: '13800001234',
    isDefault: true,
    cityId: 1,
    areaId: 106,
    city: '延吉',
    area: '河南区',
    street: '河南街 18 号楼下',
  },
  {
    id: 4,
    memberId: 102,
    name: '김하늘',
    phone: '13700000102',
    isDefault: true,
    cityId: 1,
    areaId: 105,
    city: '延吉',
    area: '公园区',
    street: '공원 서문 빨간 등 앞',
  },
  {
    id: 5,
    memberId: 102,
    name: '하늘 냉면',
    phone: '13700000102',
    isDefault: false,
    cityId: 1,
    areaId: 101,
    city: '延吉',
    area: '北大区',
    street: '북대 아침시장 동문',
  },
  {
    id: 6,
    memberId: 105,
    name: '王建国',
    phone: '13700000105',
    isDefault: true,
    cityId: 1,
    areaId: 110,
    city: '延吉',
    area: '铁南区',
    street: '铁南市场代办点',
  },
])

const addressesOf = (world: World, { member_id }: Member): TradeAddress[] =>
  addresses(world).filter(({ memberId }) => memberId === member_id)

/**
 * The street goes out as `address` and `addressinfo`, and again within `fullAddress`. Place 1
 * gives `area_info` "延吉 北大区", the same with "北大早市东门" behind it as `fullAddress`, and 1 for
 * `is_default`.
 */
const showAddress = (address: TradeAddress) => ({
  address_id: address.id,
  true_name: address.name,
  mob_phone: address.phone,
  is_default: Number(address.isDefault),
  area_id: address.areaId,
  city_id: address.cityId,
  province_id: 901,
  province: '延边',
  city: address.city,
  area: address.area,
  township: '',
  area_info: `${address.city} ${address.area}`,
  address: address.street,
  addressinfo: address.street,
  fullAddress: `${address.city} ${address.area} ${address.street}`,
})

/**
 * The owner has to match as well as the id, so another member's place is refused just like one
 * that doesn't exist. Callers only go on with an address in hand.
 */
const ownAddress = (call: Call, member: Member): TradeAddress =>
  addresses(call.world).find(
    ({ id, memberId }) => id === number(call, 'address_id') && memberId === member.member_id,
  ) ?? refuse('这个地点已经不在了', '이 장소는 더 이상 없어요')

export const addressActions: Actions = {
  /** The publish form asks for its places and for one level of categories at once. */
  'member_flea/get_hope_address': members((call, member) => ({
    data: addressesOf(call.world, member).map(showAddress),
    class: showCategories(number(call, 'gc_parent_id')),
  })),
  'member_flea/save_hope_address': members((call, member) => {
    // This is the entry in the list itself, so the assignments below already save it. An unknown
    // id is refused before anything changes; no new place is made here.
    const address = ownAddress(call, member)
    address.street = text(call, 'addressinfo')
    // Zero or an empty text keeps the old value, here and in the three lines below.
    address.cityId = number(call, 'city_id') || address.cityId
    address.areaId = number(call, 'area_id') || address.areaId
    address.city = text(call, 'city') || address.city
    address.area = text(call, 'area') || address.area
    return { data: { address: showAddress(address) } }
  }),
  'member_flea/delete_hope_address': members((call, member) => {
    const all = addresses(call.world)
    // `ownAddress` refuses before `splice` runs. Otherwise `indexOf` could give -1, and `splice`
    // would remove the last place in the list, whoever owns it.
    all.splice(all.indexOf(ownAddress(call, member)), 1)
    return ok
  }),
}
