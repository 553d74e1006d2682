import { days, hours } from '../days'
import { pictureUrl } from '../files'
import type { Member } from '../members'
import { flag, inLang, members, open, paged, type Actions, type Names } from '../wire'
import { stateOf, type World } from '../world'
import { sumOf } from './format'

interface Entry {
  memberId: number
  stage: 'regist' | 'login' | 'comments' | 'order'
  points: number
  reason: Names
  orderSn?: string
  time: number
}

const log = stateOf(({ startedAt }): readonly Entry[] => [
  {
    memberId: 101,
    stage: 'login',
    points: 5,
    reason: ['每日登录', '매일 로그인'],
    time: startedAt - 2 * hours,
  },
  {
    memberId: 101,
    stage: 'comments',
    points: 10,
    reason: ['评价商品', '상품평 작성'],
    time: startedAt - 16 * days,
  },
  {
    memberId: 101,
    stage: 'order',
    points: 79,
    reason: ['订单766006消费', '주문766006소비'],
    orderSn: '766006',
    time: startedAt - 18 * days,
  },
  {
    memberId: 101,
    stage: 'regist',
    points: 50,
    reason: ['会员注册', '회원가입'],
    time: startedAt - 90 * days,
  },
])

const entriesOf = (world: World, member: Member) =>
  log(world).filter(({ memberId }) => memberId === member.member_id)

export const pointsOf = (world: World, member: Member) =>
  sumOf(entriesOf(world, member), ({ points }) => points)

const gifts: readonly {
  id: number
  name: Names
  picture: string
  points: number
  price: number
  stock: number
}[] = [
  {
    id: 1,
    name: ['毛巾一条', '수건 한 장'],
    picture: 'towel-3',
    points: 120,
    price: 19,
    stock: 40,
  },
  {
    id: 2,
    name: ['小茶壶', '작은 찻주전자'],
    picture: 'tea-set-3',
    points: 900,
    price: 120,
    stock: 5,
  },
  {
    id: 3,
    name: ['积木一盒', '블록 한 상자'],
    picture: 'toy-blocks-3',
    points: 600,
    price: 88,
    stock: 0,
  },
]

export const pointActions: Actions = {
  'member_points/pointslog': members((call, member) =>
    paged(call, 'log_list', entriesOf(call.world, member), (entry) => ({
      pl_stage: entry.stage,
      pl_desc: inLang(call, ...entry.reason),
      pl_points: entry.points,
      pl_addtime: entry.time,
      order_sn: entry.orderSn ?? '',
    })),
  ),

  'member_points/points_rule': members(() => ({
    data: {
      rules: {
        points_isuse: 1,
        points_reg: 50,
        points_login: 5,
        points_comments: 10,
        points_orderrate: 1,
        points_ordermax: 500,
      },
    },
  })),

  'points/get_gifts': open((call) => {
    const rows = gifts.filter(({ stock }) => stock > 0 || !flag(call, 'isable'))
    return paged(
      call,
      'pointprod_list',
      rows,
      (gift) => ({
        pitems_id: gift.id,
        pitems_name: inLang(call, ...gift.name),
        pitems_image: pictureUrl(call, gift.picture),
        pitems_points: gift.points,
        pitems_price: gift.price,
        pitems_storage: gift.stock,
      }),
      { beside: { count: rows.length } },
    )
  }),
}
