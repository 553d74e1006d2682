/*
 * Covers the texts of the member tools, the favourites and the account's funds against a simulated
 * platform. The favourites run on a test page as they do in the app. Answers are forced with
 * `service.next`, which makes a chosen action fail, vanish or return given data. Since lists and
 * counts load separately and removals refresh the counts without being awaited, most expectations
 * about them sit in `waitFor`.
 */
import { expect, test, vi } from 'vitest'
import { useTargetLike } from '~/components/community/useLikes'
import type { FavoriteListItem } from '~/data/shop/favoriteLists/items'
import { fetchAssets, redeemCard } from '~/data/shop/account/funds'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { balanceText, formatPointAmount, formatTabCount, moneyText, signedMoney } from './toolTexts'
import { openFavorite, useFavorites, type FavoriteTab } from './useFavorites'

test('money and points are written as bills have them', () => {
  createTestPlatform()
  // Negative, positive, already formatted and empty: the first has its own minus, the second and
  // third get a plus, zero gets neither.
  expect(['-12.5', '30', '¥ 1,280', ''].map(signedMoney)).toEqual([
    '¥ -12.50',
    '+¥ 30.00',
    '+¥ 1280.00',
    '¥ 0.00',
  ])
  expect(moneyText('abc')).toBe('¥ 0.00')
  expect(['1,280.5', '¥ 3.00', '', undefined].map(balanceText)).toEqual([
    '¥ 1280.50',
    '¥ 3.00',
    '¥ 0.00',
    undefined,
  ])
  // Trailing zeros go, so "12.50" is 12.5. Numbers are taken as well as text.
  expect(['1,000.00', '12.50', -20, ''].map(formatPointAmount)).toEqual([
    '+1000积分',
    '+12.5积分',
    '-20积分',
    '0积分',
  ])
  expect([120, -3, NaN, 7].map(formatTabCount)).toEqual(['99+', '0', '0', '7'])
})

// Used things tell their kind in different fields, here `personalTradeType`, `favoriteSubtype` or
// `saleScene`, and each kind's page has its own name for the id.
test.each([
  [{ channel: 'mall', id: 5 }, '/pages/mall/detail?id=5'],
  [{ channel: 'used', id: 6, personalTradeType: 'dining' }, '/pages/pension/detail?items_id=6'],
  [{ channel: 'used', id: 7, favoriteSubtype: 'lesson' }, '/pages/lesson/detail?post_id=7'],
  [{ channel: 'used', id: 8, saleScene: 'used_car' }, '/pages/home/detail/detail?id=8'],
  [{ channel: 'community', id: 9, targetType: 'meeting' }, '/pages/community/group/main?id=9'],
])('the favourite %o opens %s', async (item, page) => {
  const { seen } = createTestPlatform()
  await openFavorite(item as FavoriteListItem)
  // Only the beginning is compared, because more parameters may follow.
  expect(seen[0]).toContain(`open ${page}`)
})

test('a favourite leaves the list and its count once the backend has let it go', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { state: favorites } = openTestPage(() => useFavorites('used'))
  const { current } = favorites.feed
  await vi.waitFor(() => expect(current.value.items.length).toBeGreaterThan(1))
  // The counts must have come too, or the later drop by one would prove nothing.
  await vi.waitFor(() => expect(favorites.counts.value?.used).toBe(current.value.items.length))
  const [first] = current.value.items
  const before = current.value.items.length
  if (!first) throw new Error('小梅 has favourites')

  // A used thing is removed by a first call and, if that fails, by a second. With both refused the
  // row has to stay.
  phone.service.next({ action: 'member_favorites/favorites_del', error: '系统繁忙' })
  phone.service.next({ action: 'member_flea/favorites_del_json', error: '系统繁忙' })
  await favorites.remove(first)
  expect(current.value.items).toHaveLength(before)

  // Now only the first call is refused, so the second one removes the row.
  phone.service.next({ action: 'member_favorites/favorites_del', error: '系统繁忙' })
  await favorites.remove(first)
  expect(current.value.items).toHaveLength(before - 1)
  await vi.waitFor(() => expect(favorites.counts.value?.used).toBe(before - 1))
})

test('with the last favourite of a kind its neighbour opens', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { state: favorites } = openTestPage(() => useFavorites('used'))
  const { feed, subtypes } = favorites
  const kinds = () => subtypes.value.map(({ key }) => key)
  // `used` leads as the sum of the kinds that follow it.
  await vi.waitFor(() => expect(kinds()).toEqual(['used', 'personal_used', 'pension']))

  async function removeAll(kind: FavoriteTab) {
    feed.open(kind)
    // The rows must have loaded before they can be removed.
    await vi.waitFor(() => expect(feed.current.value.state).toBe('done'))
    for (const item of feed.current.value.items) await favorites.remove(item)
    // The chip goes only when the new counts have arrived, later than the last row.
    await vi.waitFor(() => expect(kinds()).not.toContain(kind))
    return feed.current.value.name
  }
  // `personal_used` stood second, and `pension` has moved up into that place.
  expect(await removeAll('personal_used')).toBe('pension')
  // No chip is left after this one, so the tab for all used things opens.
  expect(await removeAll('pension')).toBe('used')
})

test('a post that leaves the favourites loses its heart on the pages below', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { state: favorites } = openTestPage(() => useFavorites('community'))
  const { current } = favorites.feed
  await vi.waitFor(() => expect(current.value.items).not.toEqual([]))
  const post = current.value.items[0]!
  const { targetType = '', targetId = 0 } = post
  // A second page watches the same post, as one lying under the favourites would.
  const { state: heart } = openTestPage(() => useTargetLike(() => ({ targetType, targetId })))
  // The heart is lit first, so that its going out can be seen.
  heart.told({ liked: true, likeCount: 4 })
  await favorites.remove(post)
  expect(heart.state.value.liked).toBe(false)
})

test('the numbers over the favourites stay with them when the line is lost', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { state } = openTestPage(() => useFavorites('all'))
  await vi.waitFor(() => expect(state.counts.value?.all).toBeGreaterThan(0))
  const before = state.counts.value
  // Enough lost calls for the list and anything it starts.
  phone.service.next({ action: '*', drop: true, times: 20 })
  await state.feed.refresh()
  // Leaves time for a late answer that could wrongly overwrite the counts.
  await new Promise((done) => setTimeout(done, 50))
  expect(state.counts.value).toEqual(before)
})

test('a guest reads why there is nothing, and finds all of it after the login', async () => {
  const phone = createTestPlatform()
  const { state, page } = openTestPage(() => useFavorites('all'))
  const { current, open } = state.feed
  open('mall')
  // Two toasts: one for the tab opened at setup, one for `mall`.
  await vi.waitFor(() => expect(phone.seen).toEqual(Array(2).fill('toast 请先登录商城后再使用')))
  await phone.login()
  // Showing the page again is what renews the list after the login.
  page.run('show')
  await vi.waitFor(() => expect(current.value.items).not.toEqual([]))
  open('all')
  await vi.waitFor(() => expect(current.value.items).not.toEqual([]))
})

test('who has no points and no coupons has 0 of them', async () => {
  const phone = createTestPlatform()
  await phone.login()
  // The zeros come as numbers and must not be taken for missing values.
  phone.service.next({ action: 'member_index/my_asset', data: { point: 0, voucher: 0 } })
  expect(await fetchAssets()).toMatchObject({ points: '0', vouchers: '0' })
})

test('a recharge card works once', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const before = Number((await fetchAssets()).cardBalance)
  await redeemCard('KELMO-100')
  expect(Number((await fetchAssets()).cardBalance)).toBe(before + 100)
  // Small letters don't make it another card: the code has been used.
  await expect(redeemCard('kelmo-100')).rejects.toThrow('用过')
})
