import { sortTime } from '../bump'
import { registerItems } from '../items'
import type { Member } from '../members'
import type { Pickup } from '../pickup'
import { both, number, refuse, type Call } from '../wire'
import { stateOf, type World } from '../world'
import { categoryName } from './categories'
import { sampleCars } from './samples/cars'
import { sampleEstates } from './samples/estates'
import { samplePersonalItems } from './samples/personal'
import { samplePickups } from './samples/pickups'

export type SaleScene = 'personal_used' | 'used_car' | 'real_estate'

export type TradeStatus = 'available' | 'reserved' | 'paused' | 'completed'

export interface Sale {
  buyerId: number
  time: number
  /** The number of the chat in which they agreed. */
  chatId: number
  reviewed: boolean
}

export interface UsedGoods {
  id: number
  commonId: number
  scene: SaleScene
  title: string
  body: string
  /** As typed: it can read "1,280.00". */
  price: string
  marketPrice?: string
  free?: boolean
  allowOffer?: boolean
  sellerId: number
  categoryId: number
  region: string
  addressId?: number
  status: TradeStatus
  /** Names of pictures, the cover first. */
  pictures: string[]
  /** A file name. */
  video?: string
  /** How many more times somebody looks before the video is ready. */
  videoWaits?: number
  addedAt: number
  editedAt?: number
  bumpedAt?: number
  views: number
  /** The car_… or estate_… fields, as the form sends them. */
  facts?: Record<string, unknown>
  pickup?: Pickup
  sale?: Sale
}

export type Sample = Omit<UsedGoods, 'commonId' | 'scene' | 'status'> & Partial<UsedGoods>

const asScene =
  (scene: SaleScene) =>
  (sample: Sample): UsedGoods => ({
    commonId: sample.id + 40_000,
    scene,
    status: 'available',
    ...sample,
  })

export const usedGoods = stateOf(({ startedAt }) => ({
  list: [
    ...[...samplePersonalItems(startedAt), ...samplePickups(startedAt)].map(
      asScene('personal_used'),
    ),
    ...sampleCars(startedAt).map(asScene('used_car')),
    ...sampleEstates(startedAt).map(asScene('real_estate')),
  ],
}))

/** The items_id counts; one thing's common id can be another's items_id. */
export function findUsedGoods(world: World, id: number, commonId: number): UsedGoods | undefined {
  const { list } = usedGoods(world)
  return id
    ? list.find((goods) => goods.id === id)
    : list.find((goods) => goods.commonId === commonId)
}

/** What the call is about; only its owner gets any further. */
export function ownedGoods(call: Call, member: Member): UsedGoods {
  const goods = findUsedGoods(call.world, number(call, 'items_id'), number(call, 'items_commonid'))
  if (!goods) return refuse('商品不存在或已删除', '없거나 삭제된 상품이에요')
  if (goods.sellerId === member.member_id) return goods
  return refuse('只能管理自己发布的商品', '내가 올린 상품만 관리할 수 있어요')
}

export const amount = (price: string) => Number(price.replaceAll(',', '')) || 0

export const summary = (goods: UsedGoods) => goods.body.split('\n')[0] ?? ''

/** Cars and flats have no categories of their own. */
export const categoryOf = (goods: UsedGoods) =>
  ({
    personal_used: categoryName(goods.categoryId),
    used_car: both('二手车', '중고차'),
    real_estate: both('房地产', '부동산'),
  })[goods.scene]

/** Reserved things stay on show. */
export const isListed = (goods: UsedGoods) => ['available', 'reserved'].includes(goods.status)

registerItems('used goods', (world) =>
  usedGoods(world).list.map((goods) => ({
    kind: goods.scene,
    id: goods.id,
    commonId: goods.commonId,
    title: goods.title,
    desc: summary(goods),
    cover: goods.pictures[0] ?? '',
    price: amount(goods.price),
    memberId: goods.sellerId,
    region: goods.region,
    status: goods.status,
    listed: isListed(goods),
    views: goods.views,
    sortTime: sortTime(goods),
    category: categoryOf(goods),
  })),
)
