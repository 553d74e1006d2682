/*
 * Checks the safety page against a test platform that plays both phone and backend. Most tests
 * block or report cards, load the lists, queue the member's answer to the question and then
 * release or restore a row. What counts afterwards is mainly the stored lists and the filtered
 * cards, not just the rows on the page. The answer has to be queued before the action that asks
 * for it.
 */
import { expect, test, vi } from 'vitest'
import { blockAuthor, reportContent } from '~/data/safety/actions'
import { readBlockedAuthors, readModerationReports, writeSafetyList } from '~/data/safety/lists'
import { filterBlockedContent } from '~/data/safety/matching'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { priceText } from '../history/priceText'
import { isMallSafetyEntry } from './entries'
import { useSafety } from './useSafety'

/**
 * Cards with the same memberId belong to one author. The title is the id as text, which lets a
 * test find its row by `about`.
 */
const card = (id: number, memberId: number) => ({
  id,
  memberId,
  contentType: 'used',
  title: `${id}`,
})

/**
 * A block given here is made before the page opens, on the phone and at the backend, so the first
 * load finds it on both sides.
 */
async function open(block?: object) {
  const phone = createTestPlatform()
  await phone.login()
  if (block) {
    blockAuthor(block, 'blocked_used_seller')
    await reportContent(block, 'User blocked this author', { type: 'used_block' })
  }
  const { state: safety } = openTestPage(useSafety)
  await vi.waitFor(() => expect(safety.blocksState).toBe('done'))
  return { ...phone, safety }
}

test('a released author shows again, with the card that the block began with', async () => {
  const { safety, answers } = await open(card(1003, 102))
  const cards = [card(1003, 102), card(1004, 102), card(1005, 105)]
  // Two of the three cards are by member 102, which leaves 1005 alone.
  expect(filterBlockedContent(cards)).toHaveLength(1)
  const entry = safety.blocks.find(({ about }) => about === '1003')
  if (!entry) throw new Error('The block is not listed')
  // The reasons that `open` gives are notes and none of the member's choices.
  expect(entry.reason).toBe('')

  answers.confirm.push(true)
  await safety.unblock(entry)
  expect(filterBlockedContent(cards)).toHaveLength(3)
  expect(safety.blocks.map(({ about }) => about)).not.toContain('1003')
})

test('a release that the backend refuses is not told as done', async () => {
  const { safety, answers, seen, service } = await open(card(1003, 102))
  const [entry] = safety.blocks
  if (!entry?.blockId) throw new Error('The backend knows the block')
  answers.confirm.push(true)
  service.next({ action: 'member_ugc_block/block_release', error: '系统繁忙' })
  await safety.unblock(entry)
  expect(seen.at(-1)).toBe('toast 系统繁忙')
  // The refusal has to stop the release before the phone's own block is removed.
  expect(readBlockedAuthors()).toHaveLength(1)
})

test('of two authors without a name, releasing one keeps the other', async () => {
  const { safety, answers } = await open()
  blockAuthor(card(1, 901))
  blockAuthor(card(2, 902))
  // These blocks came after the page had loaded, so it has to read them anew.
  await safety.load()
  const entry = safety.blocks.find(({ about }) => about === '1')
  if (!entry) throw new Error('The block is not listed')
  answers.confirm.push(true)
  await safety.unblock(entry)
  expect(readBlockedAuthors().map(({ authorId }) => authorId)).toEqual(['902'])
})

test('all that was blocked or reported on another phone is listed', async () => {
  const { safety, service } = await open()
  // The lists needn't start empty, so what counts is the growth by 24.
  const known = [safety.blocks.length, safety.reports.length]
  // With ten to a page, 24 more show up only if the further pages are fetched too.
  for (let id = 1; id <= 24; id++) {
    await reportContent(card(id, 900 + id), '骚扰辱骂', { type: 'used_block' })
  }
  // Without the phone's own copies, the reports counted below must come from the backend.
  writeSafetyList('UGC_MODERATION_REPORTS', [])
  await safety.load()
  expect([safety.blocks.length, safety.reports.length]).toEqual(known.map((few) => few + 24))

  // Of a list whose second page gets lost, the first one shows.
  service.next({ action: 'member_ugc_block/block_list' })
  // The line above lets the first page through, so that this loss hits the second.
  service.next({ action: 'member_ugc_block/block_list', drop: true })
  const { state: again } = openTestPage(useSafety)
  await vi.waitFor(() => expect(again.blocksState).not.toBe('loading'))
  expect([again.blocks.length, again.blocksState]).toEqual([10, 'done'])
})

test('a restored report takes along all on the same thing', async () => {
  const { safety, answers } = await open()
  await reportContent(card(1003, 102), '骚扰辱骂')
  await reportContent(card(1003, 102), '欺诈或垃圾广告')
  await safety.load()
  // Rows from the backend have no `local` and can't be restored.
  const entry = safety.reports.find(({ local }) => local)
  if (!entry) throw new Error('The report is not listed')
  // The later of the two reports comes first.
  expect(entry.reason).toBe('欺诈或垃圾广告')
  answers.confirm.push(true)
  await safety.restore(entry)
  expect(readModerationReports()).toEqual([])
})

test.each([
  [{ contentType: 'mall' }, true],
  [{ target: { route: '/pages/mall/detail?id=5' } }, true],
  [{ raw: { inform_type: 'Store' } }, true],
  [{ contentType: 'used', route: '/pages/home/detail/detail' }, false],
])('%o belongs to the shop: %s', (entry, isShop) => {
  expect(isMallSafetyEntry(entry)).toBe(isShop)
})

// Numbers and numeric texts get the currency sign, and decimals are filled up to two places; other
// words pass unchanged.
test.each([
  [0, '免费送'],
  [12, '¥12'],
  ['12.5', '¥12.50'],
  ['面议', '面议'],
  [undefined, ''],
])('a price of %s reads "%s"', (price, shown) => {
  createTestPlatform()
  expect(priceText(price)).toBe(shown)
})
