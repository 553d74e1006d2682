/*
 * Checks the cafe list from typing to the finished cards, with service answers prepared where the
 * entries matter. `open` waits for the first load to end, so each test starts from a settled list.
 * Answers queued through `next` have to be in place before that.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useCafes } from './useCafes'

let phone: TestPlatform
beforeEach(() => void (phone = createTestPlatform()))

const open = async () => {
  const { state } = openTestPage(useCafes)
  await vi.waitFor(() => expect(state.state.value).not.toBe('loading'))
  return state
}
const askedWords = () =>
  phone.service.calls
    .filter(({ action }) => action.endsWith('section_feed'))
    .map(({ fields }) => fields.keyword)

it('narrows the list with every letter, and asks once for all of them', async () => {
  const { keyword, cafes, state } = await open()
  expect(cafes.value.length).toBeGreaterThan(4)
  for (const typed of ['妈', '妈妈', '妈妈们 ']) {
    keyword.value = typed
    // Vue runs the watcher in a microtask. Without this pause the three changes would reach it as
    // a single one.
    await Promise.resolve()
    expect(cafes.value.map(({ title }) => title)).toEqual(['妈妈们的旧物角'])
  }
  await vi.waitFor(() => expect(state.value).toBe('done'))
  // The empty word is from the first load. The shorter words were replaced before their 250 ms had
  // passed, and the trailing space is trimmed.
  expect(askedWords()).toEqual(['', '妈妈们'])
})

it('goes on below pages that hold articles alone, all of one cafe', async () => {
  // One answer for the first load and three for the loop below. The articles have keys `article_8`
  // to `article_11`, though they share cafe 5.
  for (const id of [8, 9, 10, 11]) {
    const lists = [{ id, identity: 'community_article', cafe_id: 5 }]
    const text = JSON.stringify({ code: 0, data: { lists }, hasmore: true })
    phone.service.next({ action: '*', text })
  }
  const { cafes, state, loadMore } = await open()
  for (let page = 2; page <= 4; page++) await loadMore()
  // Still `idle`, not `done`, since the last answer promised more.
  expect([cafes.value, state.value]).toEqual([[], 'idle'])
})

it('shows cafes of neighbours alone, and something in place of what they lack', async () => {
  const cafe = { identity: 'community_cafe', cafe_type: 'community' }
  // The store and the article are filtered out, and the entry with id 50 falls away because its
  // cafe 5 is already listed. The first cafe names no member count, which is shown as 1.
  const lists = [
    { ...cafe, cafe_id: 5, cover: '//pictures.example/a.png', place: '图们' },
    { ...cafe, id: 6, title: '读书', member_count: 49, page_view: 742 },
    { id: 7, cafe_type: 'store' },
    { id: 8, identity: 'community_article', cafe_id: 5 },
    { ...cafe, id: 50, cafe_id: 5 },
  ]
  phone.service.next({ action: '*', text: JSON.stringify({ code: 0, data: { lists } }) })
  const { cafes } = await open()
  expect(cafes.value).toMatchObject([
    {
      id: 5,
      title: '群',
      desc: '图们',
      meta: '成员 1人 · 图们',
      cover: '//pictures.example/a.png',
    },
    { id: 6, title: '读书', desc: '', meta: '成员 49人 · -', cover: '' },
  ])
})
