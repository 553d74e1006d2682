/*
 * Checks what the shop account readers make of the backend's answers. The test platform answers
 * with its own data unless phone.service.next sets the next reply of an action, as data, raw text
 * or an error. Every test starts logged in on a fresh platform.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { fetchConsultTypes, fetchHelpTopics } from '~/data/supportCalls'
import { setGoodsFavoriteState } from '../favorites/states'
import { fetchAddressList } from './addresses'
import { fetchMyConsults } from './consults'
import { emptyFundLogOnParseError, fetchFundLog, mergeFundLogGroups } from './funds'
import { fetchGifts, fetchPointsRule, localizePointsLogEntry } from './points'
import { fetchMemberCenterSummary } from './summary'
import { fetchVouchers, fetchVoucherTemplates } from './vouchers'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

it('counts what the member has, favourites on this phone included', async () => {
  const summary = await fetchMemberCenterSummary()
  expect(summary).toMatchObject({ availablePredeposit: 50, points: 144, orderNoPayCount: 2 })
  expect(summary).toMatchObject({ favoritesGoodsCount: 5, sellerType: 'none' })
  // Six favourites on the phone against five in the first summary give 6, not 11: the two counts
  // aren't added up.
  for (const id of [1, 2, 3, 4, 5, 6]) setGoodsFavoriteState(id, true, { title: '水壶' })
  expect((await fetchMemberCenterSummary()).favoritesGoodsCount).toBe(6)
})

it('finds the default address, else the first, else none', async () => {
  expect((await fetchAddressList()).defaultAddress).toMatchObject({
    id: 1,
    address: '吉林省 延边朝鲜族自治州 延吉 北大区 北大早市东侧 5 号楼 302',
    isDefault: true,
  })
  // Sets the address list that the next request will get.
  const answer = (address_list: unknown) =>
    phone.service.next({ action: 'member_address/address_list', data: { address_list } })
  // Neither row is marked as default, so the first is taken. It also shows that a text id becomes
  // a number and that tel_phone steps in where there is no mob_phone.
  answer([{ address_id: '4', tel_phone: '0433' }, { address_id: 5 }])
  expect((await fetchAddressList()).defaultAddress).toMatchObject({ id: 4, phone: '0433' })
  // An empty list must give null, not undefined.
  answer([])
  expect(await fetchAddressList()).toEqual({ list: [], defaultAddress: null })
})

describe('money', () => {
  it('that came in stays readable when one of the two logs is not', async () => {
    // This reply is not JSON, which is the one kind of failure that emptyFundLogOnParseError is
    // expected to turn into an empty log.
    phone.service.next({ action: 'member_fund/rcblog', text: '<b>Notice</b>' })
    // Each request has its own catch; with a single one around Promise.all, the unreadable log
    // would take the readable one down with it.
    const [card, recharges] = await Promise.all([
      fetchFundLog('rcblog').catch(emptyFundLogOnParseError),
      fetchFundLog('pdrechargelist').catch(emptyFundLogOnParseError),
    ])
    const groups = mergeFundLogGroups([card.groups, recharges.groups])
    expect(groups[0]?.list[0]).toMatchObject({ lg_type_text: '已支付', lg_av_amount: '200.00' })

    // An error that the backend reports itself must still reach the caller, or a failed request
    // would look like an account without entries.
    phone.service.next({ action: 'member_fund/rcblog', error: '系统繁忙' })
    await expect(fetchFundLog('rcblog').catch(emptyFundLogOnParseError)).rejects.toThrow('系统繁忙')
  })

  it('of one day stands together, the newest first', async () => {
    const { groups } = await fetchFundLog('predepositlog')
    const [newest, ...older] = groups
    // At least two days are needed, or the check of the order would prove nothing.
    expect(newest && older.length).toBeTruthy()
    // One copy is reversed, so the right order can't come from the input alone. Groups of the same
    // day are joined and equal entries are kept, which doubles the newest day's count.
    const merged = mergeFundLogGroups([groups.toReversed(), groups])
    expect(merged.map(({ date }) => date)).toEqual(groups.map(({ date }) => date))
    expect(merged[0]?.list).toHaveLength(2 * (newest?.list.length ?? 0))
  })
})

it('tells the rules and vouchers', async () => {
  expect(await fetchPointsRule()).toMatchObject({ pointsEnabled: true, pointsOrderMax: 500 })
  // Matching against an array also checks its length, so exactly one voucher may come back for
  // this state.
  expect((await fetchVouchers({ state: 3 })).list).toMatchObject([{ voucher_price: 20 }])
  const { list } = await fetchVoucherTemplates({ storeId: 301 })
  expect(list).toMatchObject([{ templateId: 1, canReceive: false, ownedCount: 1 }])
})

it("reads a member's voucher by the fields of its template, too", async () => {
  // The row has just the voucher_t_ names, and its price is a text: '5.00' must arrive as the
  // number 5 under voucher_price.
  const voucher = { voucher_id: 9, voucher_t_title: '满减', voucher_t_price: '5.00' }
  const data = { voucher_list: [{ ...voucher, voucher_t_limit: 30, voucher_t_end_date: 1 }] }
  phone.service.next({ action: 'member_voucher/voucher_list', data })
  expect((await fetchVouchers()).list).toMatchObject([
    { voucher_title: '满减', voucher_price: 5, voucher_limit: 30, voucher_end_date: 1 },
  ])
})

it.each([
  ['points/get_gifts', async () => (await fetchGifts()).list],
  ['article/index', fetchHelpTopics],
  ['member_mallconsult/type_list', fetchConsultTypes],
])('%s can answer with a list that is keyed by id', async (action, ask) => {
  // An object in place of an array. JavaScript goes through whole-number keys in ascending order,
  // so 4 comes before 7 however the backend wrote them.
  const rows = { 4: { id: 4, name: '退款' }, 7: { id: 7, name: '物流' } }
  phone.service.next({ action, text: JSON.stringify({ code: 0, data: rows }) })
  expect(await ask()).toMatchObject([{ id: 4 }, { id: 7 }])
})

it("shows the member's questions", async () => {
  // A question without an answer yet, so replied must be false.
  const { list } = await fetchMyConsults()
  expect(list[0]).toMatchObject({ title: '山茶花洗发水 500 毫升', replied: false })
})

// The columns are the entry, its Chinese text, its Korean text and the value of pl_desc_zh. In the
// second case the order number is taken out of a Korean sentence to build the Chinese one. In the
// gift case pl_desc_zh differs from the Chinese text shown.
it.each([
  [{ pl_stage: 'order', order_sn: '77' }, '订单77消费', '주문77소비', '订单77消费'],
  [{ pl_stage: 'order', pl_desc: '주문 77 소비' }, '订单77消费', '주문 77 소비', '订单77消费'],
  [{ pl_stage: 'POINTORDER' }, '积分商城消耗积分', '포인트몰 포인트 소비', '积分商城消耗积分'],
  [{ stage: 'gift', pl_desc: '春节红包' }, '春节红包', '春节红包', '积分变动'],
  [{ pl_desc_ko: '출석', pl_desc_cn: '签到' }, '签到', '출석', '签到'],
])('reads the points entry %o in both languages', (entry, chinese, korean, kept) => {
  expect(localizePointsLogEntry(entry)).toMatchObject({ pl_desc_text: chinese, pl_desc_zh: kept })
  // The same entry is read again after the switch, so the language has to be looked up at each
  // call.
  phone.setLocale('ko')
  expect(localizePointsLogEntry(entry).pl_desc_text).toBe(korean)
})
