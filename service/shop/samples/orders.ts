/*
 * Builds the orders a new world starts with, their times counted back from its start. Each sample
 * names only what sets it apart; asOrder looks up its goods, makes the lines and fills in the
 * rest. Which times are set decides the state of an order, so the samples range from unpaid to
 * cancelled. They leave stock and balance alone: the movements that match them are written out in
 * the funds.
 */
import { days, hours, minutes } from '../../days'
import type { World } from '../../world'
import { sumOf } from '../format'
import { findGoods } from '../goods'
import { asOrderLines } from '../orderLines'
import type { Order, Parcel } from '../orders'

/**
 * Keyed by member id; the buyerId of a sample is typed by these keys, so a new buyer needs a
 * receiver here first.
 */
const receivers = {
  101: {
    name: '林小梅',
    phone: '13700000101',
    address: '吉林省 延边朝鲜族自治州 延吉 北大区 北大早市东侧 5 号楼 302',
  },
  103: {
    name: '赵明',
    phone: '13800001234',
    address: '吉林省 延边朝鲜族自治州 延吉 河南区 河南街 18 号楼 601',
  },
  104: {
    name: '박민',
    phone: '13900005678',
    address: '길림성 연변조선족자치주 훈춘 신안가 7호 202',
  },
} as const

type Sample = Pick<Order, 'id' | 'createdAt'> &
  Partial<Order> & {
    buyerId: keyof typeof receivers
    /** items_id to quantity, all of one store. */
    items: Readonly<Record<number, number>>
  }

const asOrder =
  (world: World) =>
  ({ items, ...sample }: Sample): Order[] => {
    const bought = Object.entries(items).flatMap(([id, quantity]) => {
      const goods = findGoods(world, Number(id))
      return goods ? [{ goods, quantity }] : []
    })
    // The slice makes one order of the first goods, which also settle the store, or none when
    // nothing was found. The sample is spread last so that its own fields beat the defaults: 6002
    // replaces paySn 866002 with 866001 and is paid together with 6001.
    return bought.slice(0, 1).map(({ goods }) => ({
      paySn: `86${sample.id}`,
      store: goods.article.store,
      lines: asOrderLines(sample.id, bought),
      freight: sumOf(bought, (each) => each.goods.article.freight),
      discount: 0,
      fromBalance: 0,
      receiver: receivers[sample.buyerId],
      message: '',
      parcels: [],
      ...sample,
    }))
  }

/**
 * The first leg leaves 30 hours before the start, as does shippedAt of order 6004, and each track
 * runs newest first.
 */
const onTheWay = (start: number): Parcel[] => [
  {
    stage: 'region',
    title: ['省内运输', '성내 운송'],
    note: ['已到延吉分拨点', '연길 집하장 도착'],
    expressId: 1,
    code: 'JP20260118',
    sentAt: start - 30 * hours,
    track: [
      { time: start - 20 * hours, text: ['到达延吉分拨点', '연길 집하장에 도착했어요'] },
      { time: start - 30 * hours, text: ['商家已寄出', '판매자가 발송했어요'] },
    ],
  },
  {
    stage: 'door',
    title: ['同城配送', '시내 배송'],
    expressId: 2,
    code: 'LL5530',
    sentAt: start - 3 * hours,
    track: [{ time: start - 3 * hours, text: ['配送员已取件', '배송원이 물건을 받았어요'] }],
  },
]

/** What 小梅 has bought in the past: days ago, and what. It arrived, and she has said how it was. */
const past: readonly [daysAgo: number, items: Sample['items']][] = [
  [34, { 5015: 1, 5009: 2 }],
  [47, { 5002: 4, 5013: 1 }],
  [63, { 5010: 1 }],
  [78, { 5016: 3 }],
  [96, { 5014: 2, 5017: 1 }],
  [121, { 5005: 2 }],
  [150, { 5003: 1 }],
  [188, { 5018: 1 }],
]

/**
 * The first is 5901, made 34 days before the start and finished 30 days before it. Eight entries
 * reach 5908, below the ids from 6001 on.
 */
const pastOrders = (start: number): Sample[] =>
  past.map(([daysAgo, items], index) => {
    const createdAt = start - daysAgo * days
    return {
      id: 5901 + index,
      buyerId: 101,
      items,
      createdAt,
      paidAt: createdAt + 2 * minutes,
      provider: index % 3 ? 'wxpay' : 'alipay',
      shippedAt: createdAt + 20 * hours,
      finishedAt: createdAt + 4 * days,
      reviewed: true,
    }
  })

export function sampleOrders(world: World): Order[] {
  const start = world.startedAt
  const samples: Sample[] = [
    // Two stores, ordered together and still to be paid.
    { id: 6001, buyerId: 101, items: { 5014: 1 }, createdAt: start - 5 * hours },
    { id: 6002, paySn: '866001', buyerId: 101, items: { 5016: 2 }, createdAt: start - 5 * hours },
    {
      id: 6003,
      buyerId: 101,
      items: { 5009: 1 },
      fromBalance: 42,
      message: '请换成绿色盒子',
      createdAt: start - 2 * days,
      paidAt: start - 2 * days,
    },
    {
      id: 6004,
      buyerId: 101,
      items: { 5102: 1, 5002: 2 },
      createdAt: start - 3 * days,
      paidAt: start - 3 * days,
      provider: 'wxpay',
      shippedAt: start - 30 * hours,
      parcels: onTheWay(start),
    },
    {
      id: 6005,
      buyerId: 101,
      items: { 5010: 1 },
      createdAt: start - 12 * days,
      paidAt: start - 12 * days,
      provider: 'alipay',
      shippedAt: start - 11 * days,
      finishedAt: start - 8 * days,
    },
    {
      id: 6006,
      buyerId: 101,
      items: { 5016: 1, 5003: 1 },
      createdAt: start - 22 * days,
      paidAt: start - 22 * days,
      provider: 'wxpay',
      shippedAt: start - 21 * days,
      finishedAt: start - 18 * days,
      reviewed: true,
    },
    {
      id: 6007,
      buyerId: 101,
      items: { 5001: 1 },
      fromBalance: 95,
      createdAt: start - 21 * days,
      paidAt: start - 21 * days,
      cancelledAt: start - 20 * days,
      cancelReason: '今天发不了货',
    },
    {
      id: 6008,
      buyerId: 103,
      items: { 5004: 1 },
      createdAt: start - 7 * hours,
      paidAt: start - 7 * hours,
      provider: 'wxpay',
    },
    { id: 6009, buyerId: 104, items: { 5012: 1 }, createdAt: start - 1 * hours },
    ...pastOrders(start),
  ]
  // Newest first. 6001 and 6002 share a time and keep their order, since the sort is stable.
  return samples.flatMap(asOrder(world)).sort((one, other) => other.createdAt - one.createdAt)
}
