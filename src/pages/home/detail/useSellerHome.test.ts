/*
 * Runs the seller's home in a test page on a test platform: who owns it, what happens when the
 * item changes, when answers are late or lost, and how reviews and covers are changed. Every test
 * starts with a fresh platform, so queued answers, recorded calls and the log in phone.seen don't
 * leak from one to the next. enterHome opens the page, enters the scene and waits until loading
 * ends; the tests then act on home and compare its state and the log.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { computed, nextTick, shallowRef } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { fetchUsedItemDetail } from '~/data/usedGoods/calls'
import { pageItemFromDetail, type PageItem } from '~/data/usedGoods/pageItem'
import { useSellerHome } from './useSellerHome'

const PROFILE = 'member_home/profile'
/** Of 하늘, who has a cover and reviews. */
const HERS = 1102

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Goes through the same call and mapper as the page, so the seller's data has the shape that the
 * home gets in use.
 */
const itemOf = async (id: number) => pageItemFromDetail(await fetchUsedItemDetail(id))

/** The home of the item's seller, already entered and loaded. */
async function enterHome(item: PageItem) {
  // Handed back to the test, which can put another item under the open page.
  const detailItem = shallowRef<PageItem | undefined>(item)
  const { page, state } = openTestPage(() =>
    useSellerHome({
      detailItem: computed(() => detailItem.value),
      currentPageUrl: () => '/pages/item?id=1',
    }),
  )
  // The home counts as shown only in scene 1, so the scene has to change before there is any
  // loading to wait for.
  state.scene.value = 1
  await vi.waitFor(() => expect(state.home.isLoading).toBe(false))
  return { page, detailItem, ...state }
}

/**
 * Other requests, such as those for the item, are recorded too and must not count.
 */
const profileCalls = () => phone.service.calls.filter(({ action }) => action === PROFILE).length

test('the owner stays the owner on a second visit, with the cover', async () => {
  await phone.login('haneul')
  const { home, scene, backToItem } = await enterHome(await itemOf(HERS))
  // A copy, so that later changes to the profile can't alter what it is compared with.
  const first = { ...home.profile }
  expect(first).toMatchObject({ isOwner: true, name: '하늘', ratingAverage: 4.7, ratingCount: 3 })
  expect(first.coverImage).toBeTruthy()

  backToItem()
  // Lets watchers see scene 0. Without this tick both changes would fall into one flush and the
  // second visit would go unnoticed.
  await nextTick()
  scene.value = 1
  await nextTick()
  expect(home.profile).toEqual(first)
  // The second visit makes do with the profile already there.
  expect(profileCalls()).toBe(1)
})

test('whoever logs in on the way is recognised', async () => {
  const { page, home } = await enterHome(await itemOf(HERS))
  expect(home.profile.isOwner).toBe(false)
  await home.writeReview()
  // Writing a review needs a login, and the address to return to is currentPageUrl, encoded.
  expect(phone.seen.at(-1)).toBe('open /pages/account/login?returnUrl=%2Fpages%2Fitem%3Fid%3D1')
  await phone.login('haneul')
  // Stands for coming back from the login page; only then is the owner expected to be recognised.
  page.run('show')
  await vi.waitFor(() => expect(home.profile.isOwner).toBe(true))
})

test('a late answer changes nobody else', async () => {
  const { home, detailItem } = await enterHome(await itemOf(HERS))
  // Holds back the answer for the next seller, so that it arrives after the page has moved on to a
  // third.
  phone.service.next({ action: PROFILE, delay: 150 })
  detailItem.value = await itemOf(1002)
  await vi.waitFor(() => expect(profileCalls()).toBe(2))
  // The new seller shows before any answer, without the cover and ratings of the one before.
  expect(home.profile).toMatchObject({ memberId: 103, coverImage: '', ratingCount: 0 })
  detailItem.value = await itemOf(1001)
  await vi.waitFor(() => expect(home.isLoading).toBe(false))
  // Outlasts the delayed answer, which must not replace member 101 when it comes.
  await new Promise((resolve) => setTimeout(resolve, 150))
  expect(home.profile).toMatchObject({ memberId: 101, name: '小梅' })
  expect(home.activeTab?.list.map(({ id }) => id)).toContain(1001)
})

test('without an answer the item itself stands in the home', async () => {
  const item = await itemOf(1001)
  // Dropped nine times, so that asking again doesn't help either.
  phone.service.next({ action: PROFILE, drop: true, times: 9 })
  const { home } = await enterHome(item)
  // The single used thing is the tab built from the item that led here.
  expect(home.tabs.map(({ key, count }) => [key, count])).toEqual([
    ['personal_used', 1],
    ['reviews', 0],
  ])
  expect(home.activeTab?.list[0]).toMatchObject({ id: 1001, title: item.title, price: 680 })
  expect(phone.seen).toEqual([])
})

test('a review comes first and counts; a new one takes the place of the old one', async () => {
  await phone.login('sora')
  const { home } = await enterHome(await itemOf(HERS))
  home.chooseTab('reviews')
  const texts = () => home.reviews.map(({ content }) => content)
  // It shows even when the home can't be asked again.
  phone.service.next({ action: PROFILE, drop: true, times: 9 })

  // The choice is an index into the sheet, which starts at 5 stars: 0 gives 5 and 4 gives 1. Both
  // rounds end with 4 reviews, the 3 from before and one own, because the second replaces the
  // first. An empty text is accepted.
  for (const [choice, text] of [
    [0, ' 很准时 '],
    [4, ''],
  ] as const) {
    phone.answers.actionSheet.push(choice)
    phone.answers.prompt.push(text)
    await home.writeReview()
    expect(phone.seen.at(-1)).toBe('toast 评价已提交')
    expect(texts()[0]).toBe(text.trim())
    expect(texts()).toHaveLength(4)
    expect(home.profile.ratingCount).toBe(4)
  }
  expect(home.reviews[0]?.rating).toBe(1)
  expect(phone.seen).toContain('sheet 5 星 / 4 星 / 3 星 / 2 星 / 1 星')
})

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
  const before = home.profile.coverImage
  phone.answers.pickImages.push(picked)
  await home.changeCover()
  expect(phone.seen).toEqual(seen)
  // Only the successful change logs three entries, so with fewer the cover must be the old one.
  expect(home.profile.coverImage === before).toBe(seen.length < 3)
})
