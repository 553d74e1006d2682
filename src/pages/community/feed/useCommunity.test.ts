/*
 * Runs the community tab on a test platform and looks at what its state holds afterwards. Each
 * test gets a fresh platform in `beforeEach`, and most open the tab through `openTab`, which waits
 * for the first list. Delays and failures have to be queued with `phone.service.next` before the
 * requests they are meant for. Changes then come through events, notes or the tab's own methods,
 * and the checks read the cards, the strip or the recorded calls.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { events, notes } from '~/config/signals'
import { toggleHubLike } from '~/data/community/feed/actions'
import { unblockAuthor } from '~/data/safety/actions'
import { readBlockedAuthors } from '~/data/safety/lists'
import { useMyContent } from '~/pages/ucenter/my-content/useMyContent'
import { emitEvent } from '~/platform/bus'
import { leaveNote, writeStored } from '~/platform/store'
import { useCommunity } from './useCommunity'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const FEED = 'neighborhood_hub/section_feed'
const published = { section: 'meeting', typeKey: 'groupCreate', postId: 1, publishedAt: 1 } as const
const emptyPage = JSON.stringify({ code: 0, data: { lists: [] } })

/**
 * Resolves once the first list has come or failed. `cards` and `card` read the current tab at each
 * call, so they show later changes as well.
 */
async function openTab() {
  const { state: tab, cover } = openTestPage(useCommunity)
  const { current, visibleCards } = tab.feed
  const settled = () =>
    vi.waitFor(() => {
      // An error counts as settled, so the same helper serves the test of failing requests.
      expect(current.value.state).not.toBe('loading')
      expect(current.value.refreshing).toBe(false)
    })
  const cards = () => visibleCards(current.value)
  const card = (id: string) => cards().find(({ cardId }) => cardId === id)
  await settled()
  return { tab, cover, settled, cards, card }
}

it('opens with few requests, and with the pinned posts on top', async () => {
  const { tab, cards } = await openTab()
  // The strip loads on its own and `settled` doesn't wait for it.
  await vi.waitFor(() => expect(tab.strip.value).not.toHaveLength(0))
  const firstIds = (list: readonly { id: number }[]) => list.slice(0, 3).map(({ id }) => id)
  expect([firstIds(cards()), firstIds(tab.strip.value)]).toEqual([
    [24, 8, 7],
    [24, 8, 7],
  ])
  const asked = phone.service.calls.filter(({ url }) => url.includes('/v1/'))
  // An upper limit, not an exact number: fewer requests pass, too.
  expect(asked.length).toBeLessThanOrEqual(17)
})

it('is proud of its cafes where nothing new comes', async () => {
  // The front shared by list and strip asks for a section four times: once for the newest and once
  // for each of the three pinned posts. With these failing, the strip goes on to the cafes, whose
  // answer comes through.
  phone.service.next({ action: FEED, error: '系统繁忙', times: 4 })
  const { tab, settled } = await openTab()
  await vi.waitFor(() => expect(tab.strip.value).not.toHaveLength(0))
  expect(tab.strip.value.every(({ identity }) => identity === 'community_cafe')).toBe(true)
  expect(tab.feed.current.value.state).toBe('error')

  // The four failures are used up by now, so the newest posts replace the cafes.
  await tab.refresh()
  await settled()
  expect(tab.strip.value[0]?.id).toBe(24)
})

it('filters what is there while somebody types, without asking', async () => {
  const { tab, cards } = await openTab()
  const asked = phone.service.calls.length
  // The blanks around the word must not count, or nothing would match.
  tab.search.type(' 吉他 ')
  expect(cards().map(({ id }) => id)).toContain(7)
  tab.search.type('zzz')
  expect(cards()).toEqual([])
  expect(phone.service.calls).toHaveLength(asked)
})

it('narrows requests and cards to a city; pinned posts stay', async () => {
  writeStored('COMMUNITY_FEED_LOCATION_LABEL', '延边自治州 珲春')
  const { cards, tab } = await openTab()
  const asked = phone.service.calls.find(({ fields }) => fields.section === 'latest')
  // Only the city goes into the request, without the prefecture that the stored label begins with.
  expect(asked?.fields.region_text).toBe('珲春')
  // The first three are the pinned posts, which stay whatever their place, so the check starts
  // behind them.
  expect(
    cards()
      .slice(3)
      .every(({ place }) => place.includes('珲春')),
  ).toBe(true)
  // `every` is also true of an empty list, so there has to be a card behind the pinned ones.
  expect(cards().length).toBeGreaterThan(3)

  // An answer for the place before comes too late.
  const before = tab.feed.current.value.loadMore()
  // The place changes while `loadMore` is still under way; its cards from 珲春 must not turn up
  // under 延吉.
  writeStored('COMMUNITY_FEED_LOCATION_LABEL', '延边自治州 延吉')
  emitEvent(events.communityPlace, '延边自治州 延吉')
  await before
  await vi.waitFor(() => expect(cards().length).toBeGreaterThan(3))
  expect(cards().some(({ place }) => place.includes('珲春'))).toBe(false)
})

it('shows a new post at once, also while the feed still loads, and leaves who is there alone', async () => {
  // The first answer is empty and 30 ms late, so the event below comes while the feed is still
  // loading.
  phone.service.next({ action: FEED, delay: 30, text: emptyPage })
  const { state: tab } = openTestPage(useCommunity)
  tab.page.switchTab('meeting')
  emitEvent(events.communityRefresh, published)
  const { current } = tab.feed
  await vi.waitFor(() => expect(current.value.items).not.toHaveLength(0))
  expect(current.value.name).toBe('meeting')
  // Longer than the delay of 30 ms, so the late empty answer has had time to do harm.
  await new Promise((resolve) => setTimeout(resolve, 40))
  expect(current.value.items).not.toHaveLength(0)
})

it('takes word of a new post when it comes back', async () => {
  const { tab, cover, settled } = await openTab()
  tab.page.switchTab('life')
  tab.search.type('吉他')
  cover()
  // Left while the page is covered, the note is found when it shows again; then the search is
  // cleared and 'latest' comes to the front.
  leaveNote(notes.communityRefresh, published)
  cover(false)
  expect([tab.feed.current.value.name, tab.search.text]).toEqual(['latest', ''])
  // A note is taken only once, or each later return would load for the same post again.
  expect(phone.stored.get(notes.communityRefresh.name)).toBeUndefined()
  await settled()
})

it('shows the member’s hearts, which the feed itself knows nothing of', async () => {
  await phone.login('sora')
  const { tab, card, settled } = await openTab()
  const food = () => card('local_life:24')!
  const { likeCount } = food()
  await tab.likes.toggle(food().target!, food())
  expect(food()).toMatchObject({ liked: true, likeCount: likeCount + 1 })

  // This goes past `tab.likes`, so the tab isn't told. After the refresh the count is back at its
  // first value, while the heart stays.
  await toggleHubLike({ ...food().target, liked: false })
  void tab.refresh()
  await settled()
  expect(food()).toMatchObject({ liked: true, likeCount })
})

it('shows a post as its author has just edited it', async () => {
  await phone.login()
  const { tab, card } = await openTab()
  const inStrip = () => tab.strip.value.find(({ id }) => id === 13)?.title
  // An edit changes only cards that are already there, so the strip has to hold post 13 first.
  await vi.waitFor(() => expect(inStrip()).toBeTruthy())
  const query = { mode: 'community', target_id: '13', target_type: 'life', edit: '1' }
  const { editor } = openTestPage(useMyContent, query).state
  await vi.waitFor(() => expect(editor.isOpen.value).toBe(true))
  Object.assign(editor.form, { title: '猫回家了', place: '龙井' })
  await editor.submit()
  expect(card('local_life:13')).toMatchObject({ title: '猫回家了', placeText: '龙井' })
  expect(inStrip()).toBe('猫回家了')
  // Finding the card by a word of its new title shows that the search text was made anew, too.
  tab.search.type('回家')
  expect(card('local_life:13')).toBeTruthy()
})

it('hides all of a blocked author until the block is released, and says so at a card that is still there', async () => {
  await phone.login('sora')
  const { tab, cards } = await openTab()
  const card = cards().find(({ authorName }) => authorName === '王师傅')!
  // Queued beforehand, so that the question `block` asks is answered with yes.
  phone.answers.confirm.push(true)
  await tab.safety.block(card)
  expect(cards().some(({ memberId }) => memberId === card.memberId)).toBe(false)
  expect(tab.strip.value.some(({ memberId }) => memberId === card.memberId)).toBe(false)
  expect(cards().length).toBeGreaterThan(3)
  // `card` was read before the block, so this is a tap on a card that is still on the screen: it
  // gets a toast.
  tab.open(card)
  expect(phone.seen.at(-1)).toBe('toast 已屏蔽该作者内容')

  unblockAuthor(readBlockedAuthors()[0])
  await vi.waitFor(() => expect(cards().map(({ cardId }) => cardId)).toContain(card.cardId))
})
