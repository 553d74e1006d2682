/*
 * Runs the member home inside a test page against the test platform, and checks who counts as the
 * owner, what late or lost answers do, and how reviews and covers change. The tests share
 * enterHome, which opens the page and waits for the first load. After that they steer through the
 * item ref, the scenes, the page events and the queued replies, and read the result from the home
 * and from the log of what the user has seen.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { computed, ref, shallowRef } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../../tests/support/platform'
import { fetchUsedItemDetail } from '~/data/usedGoods/calls'
import { mapDetailToFeedItem, type FeedItem } from '../item/feedItem'
import { useMemberHome } from './useMemberHome'

const PROFILE = 'member_home/profile'
/** Of 하늘, who has a cover and reviews. */
const HERS = 1102

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const itemOf = async (id: number) => mapDetailToFeedItem(await fetchUsedItemDetail(id))

/** The home of the item's seller, already entered and loaded. */
async function enterHome(item: FeedItem) {
  // Kept outside the page and handed back, so that a test can put another item in its place while
  // the home is open.
  const detailItem = shallowRef<FeedItem | undefined>(item)
  const { page, state } = openTestPage(() => {
    const sceneIndex = ref(0)
    const scenes = {
      sceneIndex,
      goMemberHome: () => void (sceneIndex.value = 1),
      backToFeed: () => void (sceneIndex.value = 0),
    }
    const detail = {
      detailItem: computed(() => detailItem.value),
      currentPageUrl: () => '/pages/item?id=1',
    }
    return { scenes, home: useMemberHome(detail, scenes) }
  })
  state.scenes.goMemberHome()
  // Tests start from a settled home; without this wait they would race with the first profile
  // request.
  await vi.waitFor(() => expect(state.home.isLoading).toBe(false))
  return { page, detailItem, ...state }
}

/**
 * Counts the requests for the profile so far, which shows whether a home was loaded again or kept.
 */
const profileCalls = () => phone.service.calls.filter(({ action }) => action === PROFILE).length

test('the owner stays the owner on a second visit, with the cover', async () => {
  await phone.login('haneul')
  const { home, scenes } = await enterHome(await itemOf(HERS))
  // A copy, so that the later comparison is with the values of the first visit.
  const first = { ...home.memberProfile }
  expect(first).toMatchObject({ isOwner: true, name: '하늘', ratingAverage: 4.7, ratingCount: 3 })
  expect(first.coverImage).toBeTruthy()

  scenes.backToFeed()
  // Gives pending watchers their turn, so that leaving and coming back count as two changes and
  // not as none.
  await Promise.resolve()
  scenes.goMemberHome()
  await Promise.resolve()
  expect(home.memberProfile).toEqual(first)
  // Still one request: the second visit is served from what was already loaded.
  expect(profileCalls()).toBe(1)
})

test('whoever logs in on the way is recognised', async () => {
  const { page, home } = await enterHome(await itemOf(HERS))
  expect(home.memberProfile.isOwner).toBe(false)
  await home.openMemberReview()
  // The address of the page travels encoded, so its own query stays in one piece.
  expect(phone.seen.at(-1)).toBe('open /pages/account/login?returnUrl=%2Fpages%2Fitem%3Fid%3D1')
  await phone.login('haneul')
  // Logging in alone tells the page nothing in this test; the show event stands for coming back
  // from the login page.
  page.run('show')
  await vi.waitFor(() => expect(home.memberProfile.isOwner).toBe(true))
})

test('a late answer changes nobody else', async () => {
  const { home, detailItem } = await enterHome(await itemOf(HERS))
  // This answer is held back for 30 ms, so that the item can change again before it arrives.
  phone.service.next({ action: PROFILE, delay: 30 })
  detailItem.value = await itemOf(1002)
  // The slow request has to be on its way before the item changes, or there would be no late
  // answer to test.
  await vi.waitFor(() => expect(profileCalls()).toBe(2))
  // Until the answer comes, the profile holds only what the item tells: the new member, with no
  // cover or ratings left over from the one before.
  expect(home.memberProfile).toMatchObject({ memberId: 103, coverImage: '', ratingCount: 0 })
  detailItem.value = await itemOf(1001)
  await vi.waitFor(() => expect(home.isLoading).toBe(false))
  // 40 ms outlast the delay of 30, so the late answer has surely had its chance to do harm.
  await new Promise((resolve) => setTimeout(resolve, 40))
  expect(home.memberProfile).toMatchObject({ memberId: 101, name: '小梅' })
  expect(home.memberActiveTab?.list.map(({ id }) => id)).toContain(1001)
})

test('without an answer the item itself stands in the home', async () => {
  const item = await itemOf(1001)
  // Nine drops instead of one, so that a repeated request fails too.
  phone.service.next({ action: PROFILE, drop: true, times: 9 })
  const { home } = await enterHome(item)
  expect(home.memberVisibleTabs.map(({ key, count }) => [key, count])).toEqual([
    ['personal_used', 1],
    ['reviews', 0],
  ])
  expect(home.memberActiveTab?.list[0]).toMatchObject({ id: 1001, title: item.title, price: 680 })
  // The fallback is silent: neither a toast nor a login page shows up.
  expect(phone.seen).toEqual([])
})

test('a review comes first and counts; a new one takes the place of the old one', async () => {
  await phone.login('sora')
  const { home } = await enterHome(await itemOf(HERS))
  home.switchMemberTab('reviews')
  // A function, because the reviews must be read anew after each submission.
  const texts = () => home.memberActiveReviews.map(({ content }) => content)
  // It shows even when the home can't be asked again.
  phone.service.next({ action: PROFILE, drop: true, times: 9 })

  // The choice is a place in the sheet, which starts at 5 stars: 0 means five stars and 4 means
  // one. The second round also shows that an empty text is accepted.
  for (const [choice, text] of [
    [0, ' 很准时 '],
    [4, ''],
  ] as const) {
    phone.answers.actionSheet.push(choice)
    phone.answers.prompt.push(text)
    await home.openMemberReview()
    expect(phone.seen.at(-1)).toBe('toast 评价已提交')
    expect(texts()[0]).toBe(text.trim())
    // Three reviews were there and one is added. It stays at four after the second round, since
    // the member's own review is replaced.
    expect(texts()).toHaveLength(4)
    expect(home.memberProfile.ratingCount).toBe(4)
  }
  expect(home.memberActiveReviews[0]?.rating).toBe(1)
  expect(phone.seen).toContain('sheet 5 星 / 4 星 / 3 星 / 2 星 / 1 星')
})

// An object with errMsg makes the picking fail, a list is the picked paths. The capital in
// "Cancel" checks that the case of the letters doesn't matter.
test.each([
  { picked: { errMsg: 'pickImages:fail Cancel' }, seen: [] },
  { picked: { errMsg: 'no permission' }, seen: ['toast 封面更换失败，请重试'] },
  {
    picked: ['local/1/view.jpg'],
    seen: ['loading 上传中', 'toast 主页封面已更换', 'loading ends'],
  },
])('the cover after $picked', async ({ picked, seen }) => {
  await phone.login('haneul')
  const { home } = await enterHome(await itemOf(HERS))
  const before = home.memberProfile.coverImage
  phone.answers.pickImages.push(picked)
  await home.changeMemberCover()
  expect(phone.seen).toEqual(seen)
  // Only the successful run leaves three entries in the log, so the cover must differ there and
  // stay the same in the other two.
  expect(home.memberProfile.coverImage === before).toBe(seen.length < 3)
})
