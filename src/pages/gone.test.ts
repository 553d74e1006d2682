/*
 * Checks for several detail pages that an answer without data isn't taken for a listing. Each case
 * names an address, the composable that the page runs, the service action it depends on and the
 * least data that still counts as existing. The test opens the page twice, first with an empty
 * answer and then with that little data, and brings the differently named results into one shape,
 * `shown` and `state`.
 */
import { expect, test, vi } from 'vitest'
import type { Ref } from 'vue'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { useProduce } from './agriculture/useProduce'
import { usePost } from './community/detail/usePost'
import { useGroup } from './community/group/useGroup'
import { useItemDetail } from './home/detail/useItemDetail'
import { useLesson } from './lesson/useLesson'
import { useGoods } from './mall/detail/useGoods'
import { useRestaurant } from './pension/useRestaurant'

interface Case {
  /**
   * The query that the page is opened with; the pages differ in the names of their keys.
   */
  address: Record<string, string>
  /** What the page shows, and how it stands. */
  page: () => { shown: Readonly<Ref>; state: Readonly<Ref<string>> }
  /**
   * The service action whose next answer the test replaces.
   */
  action: string
  /** No more than this is told of something that exists. */
  little: object
}

/**
 * Wraps a composable that calls its data `detail`. The inner function delays `use` until the page
 * opens, as the composable has to run within a page.
 */
const listing = (use: () => { detail: Ref; state: Ref<string> }) => () => {
  const { detail, state } = use()
  return { shown: detail, state }
}

const cases: Case[] = [
  {
    address: { id: '1001' },
    // `useItemDetail` has names of its own for both values, so they are mapped here.
    page() {
      const { detailItem, detailState } = useItemDetail()
      return { shown: detailItem, state: detailState }
    },
    action: 'used_home/items_detail',
    little: { image_list: ['http://kelmo.test/sofa.jpg'] },
  },
  {
    address: { id: '5005' },
    page() {
      const { goods, state } = useGoods()
      return { shown: goods, state }
    },
    action: 'items/items_detail',
    little: { items_image: '/shirt.jpg' },
  },
  {
    address: { items_id: '2001' },
    page: listing(useRestaurant),
    action: 'pension/detail',
    little: { listing_info: { items_id: 2001 } },
  },
  {
    address: { items_id: '3001' },
    page: listing(useProduce),
    action: 'agriculture/detail',
    little: { listing_info: { title: '苹果梨' } },
  },
  {
    address: { post_id: '4001' },
    page: listing(useLesson),
    action: 'lesson/detail',
    little: { lesson_info: { post_id: 4001 } },
  },
  {
    address: { id: '21', identity: 'local_group' },
    page: useGroup,
    action: 'neighborhood_hub/meeting_detail',
    little: { group_info: { title: '登山' } },
  },
  {
    address: { cafeId: '7' },
    page: useGroup,
    action: 'community_hub/cafe_detail',
    little: { cafe_info: { cafe_name: '露营' } },
  },
  {
    address: { id: '13', identity: 'local_life' },
    page() {
      const { post, state } = usePost()
      return { shown: post, state }
    },
    action: 'neighborhood_hub/life_detail',
    little: { article_info: { article_content: '有人吗？' } },
  },
]

test.each(cases)('$action: an empty answer shows nothing', async (each) => {
  const { service } = createTestPlatform()
  const open = (data: object) => {
    // The code is 0 both times, so the request itself succeeds and only the content of `data`
    // tells the two openings apart. The answer must be queued before the page opens and asks for
    // it.
    service.next({ action: each.action, text: JSON.stringify({ code: 0, data }) })
    return openTestPage(each.page, each.address).state
  }
  const gone = open({})
  // Either end state will do, since pages differ in how they treat a missing item; what matters is
  // that loading ends and nothing is shown.
  await vi.waitFor(() => expect(gone.state.value).toMatch(/done|error/))
  expect(gone.shown.value).toBeUndefined()

  // The counterpart: without it, a page that never shows anything would pass too.
  const known = open(each.little)
  await vi.waitFor(() => expect(known.shown.value).toBeDefined())
})
