/*
 * Runs the whole home tab on a test platform and judges it by the listing requests it sends and
 * the cards it holds. Each test starts with openHome, which checks that opening loads once and
 * empties the record, so later counts begin at zero.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { emitEvent } from '~/platform/bus'
import { setContentLanguageFilter } from '~/texts/contentLanguage'
import { useHome } from './useHome'

let phone: TestPlatform
beforeEach(() => {
  // Only the timeouts are faked. settle() waits on setImmediate, which has to stay real or it
  // would never come back.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  phone = createTestPlatform()
})
afterEach(() => vi.useRealTimers())

/** The keywords of the loads since the last look: the mixed feed asks for restaurants once a load. */
function loads(): unknown[] {
  const calls = phone.service.calls.splice(0)
  return calls
    .filter(({ action }) => action === 'pension/listings')
    .map((call) => call.fields.keyword)
}

async function settle() {
  // Several turns of the event loop let chained promises finish, while the faked typing pause
  // stands still.
  for (let turn = 0; turn < 20; turn++) await new Promise(setImmediate)
}

async function openHome() {
  const { page, state: home } = openTestPage(useHome)
  await settle()
  expect(loads()).toEqual([''])
  return { page, home }
}

test('typing asks the feed once it pauses, and only for another word', async () => {
  const { home } = await openHome()
  home.search.type('沙')
  // 200 ms is short of the 260 ms pause, so the next word restarts the timer and '沙' is never
  // asked for.
  vi.advanceTimersByTime(200)
  home.search.type('沙发')
  vi.advanceTimersByTime(260)
  await settle()
  // The space is trimmed off, so the keyword equals the one already applied and no load follows.
  home.search.type('沙发 ')
  vi.advanceTimersByTime(260)
  await settle()
  expect(loads()).toEqual(['沙发'])

  // The first clear drops an applied word, the second one that is still waiting. Both load at once
  // with an empty keyword, and the stopped timer never asks for '灯'.
  home.search.clear()
  home.search.type('灯')
  home.search.clear()
  vi.advanceTimersByTime(260)
  await settle()
  expect(loads()).toEqual(['', ''])
})

test('what other pages have changed loads the feed anew once, when it shows again', async () => {
  const { page, home } = await openHome()
  home.search.submit('沙发')
  await settle()
  // The first show takes this note, empties the search and loads; the second finds nothing left to
  // take.
  phone.platform.store.set('HOME_FEED_NEEDS_REFRESH', Date.now())
  page.run('show')
  page.run('show')
  await settle()
  expect([loads(), home.search.text]).toEqual([['沙发', ''], ''])

  setContentLanguageFilter('zh')
  page.run('show')
  page.run('show')
  await settle()
  expect(loads()).toEqual([''])
})

test('a sold thing leaves every list, a reserved one says so', async () => {
  const { home } = await openHome()
  const find = (id: number) => home.feed.current.value.items.find((card) => card.id === id)
  const [first, second] = home.feed.current.value.items.filter(
    (card) => card.feedType === 'usedThing',
  )
  emitEvent('trade-status-updated', { status: 'completed', items_id: first?.id })
  emitEvent('trade-status-updated', { tradeStatus: 'reserved', itemsCommonId: second?.commonId })
  // This change names no thing. It must match no card, so the reserved one is still there below.
  emitEvent('trade-status-updated', { status: 'completed' })
  expect(find(first?.id ?? 0)).toBeUndefined()
  expect(find(second?.id ?? 0)).toMatchObject({ statusTone: 'reserved', statusText: '预约中' })
})

test('another list shows the search row and holds no card', async () => {
  const { home } = await openHome()
  const [card] = home.feed.current.value.items
  if (card) home.safety.handlers(card).hold?.()
  home.page.switchTab('car')
  await settle()
  expect(home.safety.openKey).toBe('')

  home.page.onScroll(100)
  home.feed.selectSubcategory({ key: 'suv', name: 'SUV', filterValue: 'suv' })
  await settle()
  expect(home.page.isCollapsed).toBe(false)
})
