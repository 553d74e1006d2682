/*
 * Holds the voucher templates and the vouchers claimed from them, answers the calls that list and
 * claim, and lets other code find the best voucher for a price and mark it used. A voucher stores
 * only its template's id, and held joins the two for whoever reads them. Expiry is not stored:
 * isOver compares the end with now() at each question. Claims and marks change the same state that
 * the lists read.
 */
import { days } from '../days'
import type { Member } from '../members'
import { inLang, members, number, ok, paged, refuse, text } from '../wire'
import type { Actions, Call, Names } from '../wire'
import { now, stateOf, type World } from '../world'
import { storeById, type Store } from './stores'

/** What a store gives away; members claim one each. */
interface Template {
  id: number
  storeId: number
  title: Names
  price: number
  /** The least that the goods must cost. */
  limit: number
  endsAt: number
}

interface Voucher {
  id: number
  memberId: number
  templateId: number
  used: boolean
}

export type HeldVoucher = Voucher & { template: Template }

/**
 * `lastId` must be at least the highest voucher id below, since the next claim takes the number
 * after it.
 */
const state = stateOf(({ startedAt }) => ({
  lastId: 3,
  templates: [
    {
      id: 1,
      storeId: 301,
      title: ['满五十减八', '50원 이상 8원 할인'],
      price: 8,
      limit: 50,
      endsAt: startedAt + 30 * days,
    },
    {
      id: 2,
      storeId: 202,
      title: ['满一百减十五', '100원 이상 15원 할인'],
      price: 15,
      limit: 100,
      endsAt: startedAt + 20 * days,
    },
    {
      id: 3,
      storeId: 301,
      title: ['开业优惠', '개업 기념 할인'],
      price: 20,
      limit: 99,
      endsAt: startedAt - 10 * days,
    },
    {
      id: 4,
      storeId: 202,
      title: ['新客立减五元', '첫 구매 5원 할인'],
      price: 5,
      limit: 20,
      endsAt: startedAt + 60 * days,
    },
  ] as Template[],
  vouchers: [
    { id: 1, memberId: 101, templateId: 1, used: false },
    { id: 2, memberId: 101, templateId: 3, used: false },
    { id: 3, memberId: 101, templateId: 4, used: true },
  ] as Voucher[],
}))

/**
 * The spread makes copies, so setting `used` on a result would not reach the state; markVoucher
 * changes the stored voucher.
 */
const held = (world: World, member: Member): HeldVoucher[] =>
  state(world)
    .vouchers.filter(({ memberId }) => memberId === member.member_id)
    .flatMap((voucher) => {
      const template = state(world).templates.find(({ id }) => id === voucher.templateId)
      // A voucher whose template is gone is left out rather than shown half empty.
      return template ? [{ ...voucher, template }] : []
    })

/**
 * The comparison is strict: a voucher still counts at the very moment it ends.
 */
const isOver = ({ endsAt }: Template) => endsAt < now()

/**
 * bestVoucher starts from this list, so a used or ended voucher cannot win there. It then keeps
 * the store's own vouchers whose limit the price reaches: goods of exactly 50 meet a limit of 50.
 * If none is left, it gives undefined.
 */
export const usableVouchers = (world: World, member: Member) =>
  held(world, member).filter(({ used, template }) => !used && !isOver(template))

/** What takes the most off goods of this price. */
export const bestVoucher = (world: World, member: Member, store: Store, price: number) =>
  usableVouchers(world, member)
    .filter(({ template }) => template.storeId === store.id && template.limit <= price)
    .sort((one, other) => other.template.price - one.template.price)[0]

/**
 * Works both ways, so a use can be taken back. An unknown id changes nothing and raises no error.
 */
export function markVoucher(world: World, id: number, used: boolean) {
  const voucher = state(world).vouchers.find((each) => each.id === id)
  if (voucher) voucher.used = used
}

const storeName = ({ storeId }: Template) => storeById(storeId)?.name ?? ''

const showVoucher = (call: Call, { id, template }: HeldVoucher) => ({
  voucher_id: id,
  voucher_title: inLang(call, ...template.title),
  voucher_price: template.price,
  voucher_limit: template.limit,
  voucher_end_date: template.endsAt,
  store_name: storeName(template),
})

const claimedText = ['已领取', '이미 받은 쿠폰입니다'] as const

/**
 * `owned` is a count: 0 gives `can_receive` 1 and no message, 1 gives 0 and the claimed text.
 */
function showTemplate(call: Call, template: Template, owned: number) {
  return {
    voucher_t_id: template.id,
    voucher_t_title: inLang(call, ...template.title),
    voucher_t_price: template.price,
    voucher_t_limit: template.limit,
    voucher_t_end_date: template.endsAt,
    voucher_t_storename: storeName(template),
    can_receive: Number(!owned),
    receive_message: owned ? inLang(call, ...claimedText) : '',
    owned_count: owned,
  }
}

export const voucherActions: Actions = {
  'member_voucher/voucher_list': members((call, member) => {
    const usable = usableVouchers(call.world, member).map(({ id }) => id)
    // A missing or zero state asks for the usable ones.
    const wanted = number(call, 'voucher_state') || 1
    // `used` is tested first, so a used voucher stays in state 2 after its end. The starting
    // vouchers of member 101 show the three cases: 1 is usable (1), 2 has ended (3), 3 is used
    // (2).
    const rows = held(call.world, member).filter(
      ({ id, used }) => wanted === (used ? 2 : usable.includes(id) ? 1 : 3),
    )
    return paged(call, 'voucher_list', rows, (voucher) => showVoucher(call, voucher), {
      beside: { count: rows.length },
    })
  }),

  'member_voucher/template_list': members((call, member) => {
    const store = number(call, 'store_id')
    const keyword = text(call, 'keyword')
    const owned = held(call.world, member).map(({ templateId }) => templateId)
    // No store id means all stores. Titles in both languages and the store's name are searched,
    // whatever the caller's language; the line breaks keep a keyword from matching across two of
    // them.
    const rows = state(call.world).templates.filter(
      (template) =>
        !isOver(template) &&
        (!store || template.storeId === store) &&
        [...template.title, storeName(template)].join('\n').includes(keyword),
    )
    return paged(
      call,
      'template_list',
      rows,
      (template) => showTemplate(call, template, owned.filter((id) => id === template.id).length),
      { beside: { count: rows.length } },
    )
  }),

  'member_voucher/voucher_freeex': members((call, member) => {
    const kept = state(call.world)
    const template = kept.templates.find(({ id }) => id === number(call, 'tid'))
    // An unknown template and an ended one get the same refusal.
    if (!template || isOver(template)) return refuse('优惠券已结束', '끝난 쿠폰이에요')
    // held includes used vouchers, so using one does not allow a second claim.
    if (held(call.world, member).some(({ templateId }) => templateId === template.id)) {
      refuse(...claimedText)
    }
    // The counter goes up before it is read: from 3, the first new voucher gets id 4.
    kept.vouchers.push({
      id: ++kept.lastId,
      memberId: member.member_id,
      templateId: template.id,
      used: false,
    })
    return ok
  }),
}
