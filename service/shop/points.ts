/*
 * Shows a member's points and the gifts that are priced in them. The points are a fixed log summed
 * on demand, and the gifts a fixed table; the actions here read both and change neither. Lists go
 * out through paged, which is given a function that turns each record into the field names of the
 * answer.
 */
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
  /**
   * Only entries earned by an order have one; the list answers with an empty text for the others.
   */
  orderSn?: string
  time: number
}

/**
 * Written newest first; entriesOf only filters and so keeps that order.
 */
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

/**
 * Member 101 has 5 + 10 + 79 + 50 = 144; a member without entries has 0.
 */
export const pointsOf = (world: World, member: Member) =>
  sumOf(entriesOf(world, member), ({ points }) => points)

interface Gift {
  id: number
  name: Names
  picture: string
  points: number
  price: number
  stock: number
}

/**
 * The three numbers go in as points, price and stock, so the towel below costs 120 points, has a
 * price of 19 and a stock of 40.
 */
const gift = (
  id: number,
  name: Names,
  picture: string,
  [points, price, stock]: readonly [number, number, number],
): Gift => ({ id, name, picture, points, price, stock })

const gifts: readonly Gift[] = [
  gift(1, ['毛巾一条', '수건 한 장'], 'towel-3', [120, 19, 40]),
  gift(2, ['小茶壶', '작은 찻주전자'], 'tea-set-3', [900, 120, 5]),
  gift(3, ['积木一盒', '블록 한 상자'], 'toy-blocks-3', [600, 88, 0]),
  gift(4, ['蜂蜜一小瓶', '꿀 작은 병'], 'honey-2', [280, 32, 16]),
  gift(5, ['饼干礼盒', '과자 선물세트'], 'snack-box-2', [360, 42, 12]),
  gift(6, ['旅行装洗发水', '여행용 샴푸'], 'shampoo-2', [90, 12, 60]),
  gift(7, ['棉 T 恤', '면 티셔츠'], 't-shirt-3', [450, 59, 8]),
  gift(8, ['小台灯', '작은 스탠드'], 'desk-lamp-1', [780, 96, 3]),
  gift(9, ['干蘑菇一袋', '말린 버섯 한 봉지'], 'mushrooms-1', [240, 28, 25]),
  gift(10, ['双肩包', '백팩'], 'backpack-2', [1280, 159, 2]),
  gift(11, ['有线耳机', '유선 이어폰'], 'headphones-2', [990, 128, 0]),
  gift(12, ['电热水壶', '전기주전자'], 'kettle-2', [1100, 89, 6]),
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
    // With isable set, the gifts without stock drop out and 10 of the 12 remain; without it all
    // are listed.
    const rows = gifts.filter(({ stock }) => stock > 0 || !flag(call, 'isable'))
    // The count is taken after the filter, and covers the whole list rather than the page sent.
    return paged(
      call,
      'pointprod_list',
      rows,
      ({ id, name, picture, points, price, stock }) => ({
        pitems_id: id,
        pitems_name: inLang(call, ...name),
        pitems_image: pictureUrl(call, picture),
        pitems_points: points,
        pitems_price: price,
        pitems_storage: stock,
      }),
      { beside: { count: rows.length } },
    )
  }),
}
