/*
 * Keeps the money movements of four accounts and derives the balances from them, so no total is
 * stored. Orders add to the balance log through moveForOrder and a recharge card adds to the card
 * log; the four list actions read through movementsOf and differ only in account and row shape.
 * One id counter serves all accounts. The recharge and cash logs are shown as lists and count
 * towards neither balance.
 */
import { dayText, days, timeText } from '../days'
import type { Member } from '../members'
import { inLang, members, ok, refuse, text, type Actions, type Call, type Names } from '../wire'
import { now, stateOf, type World } from '../world'
import { money, sumOf } from './format'

/** What came into an account or left it, and why. */
interface Movement {
  id: number
  memberId: number
  /**
   * Signed in the balance log, where spending is negative. In the cash log a withdrawal is
   * positive, as it is only shown.
   */
  amount: number
  time: number
  reason: Names
  note?: Names
}

/** The accounts of a member, and what moved between them and the outside. */
type Account = 'balance' | 'card' | 'recharge' | 'cash'

/**
 * The samples end at id 14, so counting on from 20 cannot repeat one of their ids.
 */
const state = stateOf(({ startedAt }): { lastId: number; log: Record<Account, Movement[]> } => ({
  lastId: 20,
  log: {
    balance: [
      {
        id: 1,
        memberId: 101,
        amount: 200,
        time: startedAt - 40 * days,
        reason: ['充值', '충전'],
      },
      {
        id: 2,
        memberId: 101,
        amount: -108,
        time: startedAt - 25 * days,
        reason: ['提现', '출금'],
        note: ['转到尾号 0101 的银行卡', '끝자리 0101 카드로 보냄'],
      },
      {
        id: 3,
        memberId: 101,
        amount: -95,
        time: startedAt - 21 * days,
        reason: ['支付订单', '주문 결제'],
        note: ['订单 766007', '주문 766007'],
      },
      {
        id: 4,
        memberId: 101,
        amount: 95,
        time: startedAt - 20 * days,
        reason: ['订单退款', '주문 환불'],
        note: ['订单 766007', '주문 766007'],
      },
      {
        id: 5,
        memberId: 101,
        amount: -42,
        time: startedAt - 2 * days,
        reason: ['支付订单', '주문 결제'],
        note: ['订单 766003', '주문 766003'],
      },
    ],
    card: [
      {
        id: 11,
        memberId: 101,
        amount: 30,
        time: startedAt - 39 * days,
        reason: ['充值卡充值', '충전카드 충전'],
      },
    ],
    recharge: [
      {
        id: 12,
        memberId: 101,
        amount: 200,
        time: startedAt - 40 * days,
        reason: ['已支付', '결제 완료'],
      },
      {
        id: 13,
        memberId: 101,
        amount: 500,
        time: startedAt - 41 * days,
        reason: ['未支付', '미결제'],
      },
    ],
    cash: [
      {
        id: 14,
        memberId: 101,
        amount: 108,
        time: startedAt - 25 * days,
        reason: ['已打款', '송금 완료'],
      },
    ],
  },
}))

/**
 * The filter makes a new array, so sorting it leaves the log in the order of entry. Movements of
 * the same moment go by id, the later first.
 */
const movementsOf = (world: World, member: Member, account: Account) =>
  state(world)
    .log[account].filter(({ memberId }) => memberId === member.member_id)
    .sort((one, other) => other.time - one.time || other.id - one.id)

/**
 * For member 101 the samples give 200 - 108 - 95 + 95 - 42 = 50.
 */
export const balanceOf = (world: World, member: Member) =>
  sumOf(movementsOf(world, member, 'balance'), ({ amount }) => amount)

/** An order takes from the balance; a cancelled one gives back. */
export function moveForOrder(world: World, memberId: number, amount: number, orderSn: string) {
  // Negative takes and positive gives back: cancelOrder passes what the order had taken, such as
  // 42. An order paid without balance passes 0 and leaves no entry.
  if (!amount) return
  const kept = state(world)
  kept.log.balance.push({
    id: ++kept.lastId,
    memberId,
    amount,
    time: now(),
    reason: amount < 0 ? ['支付订单', '주문 결제'] : ['订单退款', '주문 환불'],
    note: [`订单 ${orderSn}`, `주문 ${orderSn}`],
  })
}

const balanceRow = (call: Call, movement: Movement) => ({
  lg_id: movement.id,
  lg_type_text: inLang(call, ...movement.reason),
  lg_desc: movement.note ? inLang(call, ...movement.note) : '',
  lg_add_time: movement.time,
  lg_add_time_text: timeText(movement.time),
  lg_av_amount: money(movement.amount),
})

/**
 * The prefix makes the field names: with pdr a row has pdr_id, pdr_payment_state_text,
 * pdr_add_time and pdr_amount.
 */
const transferRow = (prefix: string) => (call: Call, movement: Movement) => ({
  [`${prefix}_id`]: movement.id,
  [`${prefix}_payment_state_text`]: inLang(call, ...movement.reason),
  [`${prefix}_add_time`]: movement.time,
  [`${prefix}_amount`]: money(movement.amount),
})

/** Grouped by day, all at once. */
const log = (account: Account, show: (call: Call, movement: Movement) => object) =>
  members((call, member) => {
    const movements = movementsOf(call.world, member, account)
    // A Set keeps the order of insertion, so the days come out newest first like the movements.
    const dates = new Set(movements.map(({ time }) => dayText(time)))
    return {
      data: [...dates].map((date) => ({
        date,
        list: movements
          .filter(({ time }) => dayText(time) === date)
          .map((movement) => show(call, movement)),
      })),
      hasmore: false,
      page_total: Math.min(movements.length, 1),
    }
  })

export const cardBalanceOf = (world: World, member: Member) =>
  sumOf(movementsOf(world, member, 'card'), ({ amount }) => amount)

/** Good for one member each. */
const cards = new Map([['KELMO-100', 100]])

export const fundActions: Actions = {
  'member_fund/rechargecard_add': members((call, member) => {
    const number = text(call, 'rc_sn').toUpperCase()
    const amount = cards.get(number) ?? refuse('充值卡号不正确', '충전카드 번호가 맞지 않아요')
    const kept = state(call.world)
    // A used card is recognised by the note of the movement it left, so the note below must keep
    // the upper-case number in first place. The sample movement has no note and blocks no card.
    const used = kept.log.card.some(
      (each) => each.memberId === member.member_id && each.note?.[0] === number,
    )
    if (used) refuse('这张充值卡已经用过了', '이미 사용한 충전카드예요')
    kept.log.card.push({
      id: ++kept.lastId,
      memberId: member.member_id,
      amount,
      time: now(),
      reason: ['充值卡充值', '충전카드 충전'],
      note: [number, number],
    })
    return ok
  }),

  'member_fund/predepositlog': log('balance', balanceRow),
  'member_fund/rcblog': log('card', balanceRow),
  'member_fund/pdrechargelist': log('recharge', transferRow('pdr')),
  'member_fund/pdcashlist': log('cash', transferRow('pdc')),
}
