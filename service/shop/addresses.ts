/*
 * Keeps the delivery addresses of all members in one list per world and answers the requests to
 * list, add, delete and choose a default. Each handler narrows the list to the member's own
 * entries first, and the objects it gets are the stored ones, so setting a field on them changes
 * the state. Together the handlers keep one rule: a member with addresses has exactly one default.
 * Checkout relies on it through deliveryAddress, and showAddress gives both places the same wire
 * form.
 */
import type { Member } from '../members'
import { flag, members, number, ok, refuse, text, type Actions, type Call } from '../wire'
import { stateOf, type World } from '../world'

/** Where the shop delivers to. */
export interface Address {
  /**
   * Unique over all members, and not given out again after a deletion, because lastId only grows.
   */
  id: number
  memberId: number
  name: string
  phone: string
  cityId: number
  areaId: number
  city: string
  area: string
  region: string
  street: string
  longitude: string
  latitude: string
  zipcode: string
  /**
   * True for one address of each member who has any. Code that adds, removes or changes addresses
   * has to keep this.
   */
  isDefault: boolean
}

/**
 * lastId matches the highest id in the list. A new entry written in here needs lastId raised with
 * it, or address_add would hand out an id twice.
 */
const state = stateOf(() => ({
  lastId: 5,
  list: [
    {
      id: 1,
      memberId: 101,
      name: '林小梅',
      phone: '13700000101',
      cityId: 1,
      areaId: 101,
      city: '延吉',
      area: '北大区',
      region: '吉林省 延边朝鲜族自治州 延吉 北大区',
      street: '北大早市东侧 5 号楼 302',
      longitude: '129.506',
      latitude: '42.922',
      zipcode: '133000',
      isDefault: true,
    },
    {
      id: 2,
      memberId: 101,
      name: '林建军',
      phone: '13700000111',
      cityId: 4,
      areaId: 4,
      city: '龙井',
      area: '吉林省 延边朝鲜族自治州 龙井',
      region: '吉林省 延边朝鲜族自治州 龙井',
      street: '果树农场三队',
      longitude: '129.427',
      latitude: '42.766',
      zipcode: '133400',
      isDefault: false,
    },
    {
      ...{ id: 3, memberId: 101, name: '林小梅', phone: '13700000101' },
      ...{ cityId: 1, areaId: 106, city: '延吉', area: '河南区' },
      region: '吉林省 延边朝鲜族自治州 延吉 河南区',
      street: '河南街百货大厦 12 层 1207 办公室',
      ...{ longitude: '129.511', latitude: '42.896', zipcode: '133000', isDefault: false },
    },
    {
      ...{ id: 4, memberId: 101, name: '박은지', phone: '13700000121' },
      ...{ cityId: 1, areaId: 113, city: '延吉', area: '延大区' },
      region: '길림성 연변조선족자치주 연길 연대구',
      street: '대학 정문 맞은편 2단지 3동 502호',
      ...{ longitude: '129.484', latitude: '42.913', zipcode: '133002', isDefault: false },
    },
    {
      ...{ id: 5, memberId: 101, name: '林奶奶', phone: '13700000131' },
      ...{ cityId: 2, areaId: 2, city: '珲春', area: '吉林省 延边朝鲜族自治州 珲春' },
      region: '吉林省 延边朝鲜族自治州 珲春',
      street: '靖和街老邮局后院 1 号',
      ...{ longitude: '130.366', latitude: '42.863', zipcode: '133300', isDefault: false },
    },
  ] as Address[],
}))

export const addressesOf = (world: World, member: Member) =>
  state(world).list.filter(({ memberId }) => memberId === member.member_id)

/** The one asked for, else the default one. */
export function deliveryAddress(world: World, member: Member, id: number): Address | undefined {
  // An id that is unknown or belongs to another member falls through to the default address. The
  // result is undefined only for a member without addresses.
  const own = addressesOf(world, member)
  return own.find((address) => address.id === id) ?? own.find(({ isDefault }) => isDefault)
}

export const showAddress = (address: Address) => ({
  address_id: address.id,
  true_name: address.name,
  mob_phone: address.phone,
  area_info: address.region,
  address: address.street,
  area_id: address.areaId,
  city_id: address.cityId,
  city_text: address.city,
  area_text: address.area,
  xpos: address.longitude,
  ypos: address.latitude,
  is_default: Number(address.isDefault),
  zipcode: address.zipcode,
})

/**
 * Searches the member's own addresses only, so the id of someone else's address is refused just
 * like one that does not exist.
 */
const ownAddress = (call: Call, member: Member): Address =>
  addressesOf(call.world, member).find(({ id }) => id === number(call, 'address_id')) ??
  refuse('这个地址已经不在了', '이 주소는 더 이상 없어요')

export const deliveryAddressActions: Actions = {
  'member_address/address_default_set': members((call, member) => {
    const chosen = ownAddress(call, member)
    // Compares objects, not ids: chosen comes from the same stored list, so exactly one address
    // ends up true and the former default is cleared in the same pass.
    for (const address of addressesOf(call.world, member)) address.isDefault = address === chosen
    return ok
  }),

  'member_address/address_del': members((call, member) => {
    const removed = ownAddress(call, member)
    const kept = state(call.world)
    kept.list = kept.list.filter((address) => address !== removed)
    // Read after the removal, so the deleted address cannot be picked. If it was the default, the
    // first one left takes over: with 1 (default), 2 and 3, deleting 1 makes 2 the default. After
    // the last address is gone, next is undefined and nothing is set.
    const [next] = addressesOf(call.world, member)
    if (removed.isDefault && next) next.isDefault = true
    return ok
  }),

  'member_address/address_list': members((call, member) => ({
    data: { address_list: addressesOf(call.world, member).map(showAddress) },
  })),

  'member_address/address_add': members((call, member) => {
    const kept = state(call.world)
    const own = addressesOf(call.world, member)
    // Built in full before anything is stored. The first address of a member becomes the default
    // even if the client did not ask for it.
    const address: Address = {
      id: kept.lastId + 1,
      memberId: member.member_id,
      name: text(call, 'true_name'),
      phone: text(call, 'mob_phone'),
      cityId: number(call, 'city_id'),
      areaId: number(call, 'area_id'),
      city: text(call, 'city_text'),
      area: text(call, 'area_text'),
      region: text(call, 'area_info'),
      street: text(call, 'address'),
      longitude: text(call, 'addx'),
      latitude: text(call, 'addy'),
      zipcode: text(call, 'zipcode'),
      isDefault: flag(call, 'is_default') || !own.length,
    }
    // This has to end the call: lastId, the list and the other defaults change only further down,
    // so a refused form leaves them as they were.
    if (!address.name || !address.phone || !address.street) {
      refuse('请填写收货人、电话和地址', '받는 사람, 전화번호, 주소를 입력해 주세요')
    }
    // own was read before the new address joined the list, so this clears the older ones and
    // leaves the new default alone.
    if (address.isDefault) for (const other of own) other.isDefault = false
    kept.lastId = address.id
    kept.list.push(address)
    return { data: { address_id: address.id } }
  }),
}
