import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { syncMemberSession } from '~/common/memberSession'
import { currentViewer } from '~/data/viewer'
import { filterBlockedContent } from '~/data/safety/matching'
import { applyI18nLocale } from '~/texts/locale'
import { i18n } from '~/texts/translate'
import { useCardSafety } from './useCardSafety'
import { sellerWords } from './words'

interface Card {
  id: number
  authorId: number
  contentType: string
}

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

const cards: Card[] = [
  { id: 1, authorId: 11, contentType: 'used' },
  { id: 2, authorId: 11, contentType: 'used' },
  { id: 3, authorId: 12, contentType: 'usedCar' },
]
const [bicycle, , car] = cards as [Card, Card, Card]

function openFeed() {
  let shown = cards
  const { page, state: safety } = openTestPage(() =>
    useCardSafety<Card>({
      keyOf: ({ id }) => String(id),
      targetOf: (card) => card,
      words: sellerWords,
      filter: () => (shown = filterBlockedContent(shown)),
    }),
  )
  return { page, safety, ids: () => shown.map(({ id }) => id) }
}

test('a tap closes the open actions, and one right after a long press opens nothing', () => {
  const { safety } = openFeed()
  safety.handlers(bicycle).hold?.()
  expect(safety.openKey).toBe('1')
  expect([safety.takeTap(car), safety.openKey]).toEqual([true, ''])
  expect([safety.takeTap(car), safety.takeTap(car)]).toEqual([true, false])

  safety.handlers(bicycle).hold?.()
  safety.close()
  vi.advanceTimersByTime(520)
  expect(safety.takeTap(car)).toBe(false)
})

test('nobody reports or blocks themselves', async () => {
  await phone.login('sora')
  await syncMemberSession()
  const { safety } = openFeed()
  safety.handlers({ ...bicycle, authorId: Number(currentViewer().ownIds[0]) }).hold?.()
  expect(safety.openKey).toBe('')
  safety.handlers(bicycle).hold?.()
  expect(safety.openKey).toBe('1')
})

test('a block hides all that the author shows, and only on consent', async () => {
  await phone.login('sora')
  await syncMemberSession()
  const { safety, ids } = openFeed()
  await safety.block(bicycle)
  expect(ids()).toEqual([1, 2, 3])

  phone.answers.confirm.push(true)
  await safety.block(bicycle)
  expect(ids()).toEqual([3])
  expect(phone.seen.at(-1)).toBe('toast 已屏蔽该用户内容')
  expect(safety.takeTap(bicycle)).toBe(true)

  const calls = phone.service.calls.filter(({ action }) => /inform|block/.test(action))
  expect(calls.map(({ action }) => action)).toEqual([
    'member_inform/inform_add',
    'member_ugc_block/block_add',
  ])
})

test.each([
  { member: 'sora', error: '', text: '举报已提交，管理员将在24小时内处理' },
  { member: 'sora', error: '系统繁忙', text: '举报没有发送成功，该内容已为你隐藏' },
  { member: '', error: '', text: '登录后才能把举报发给管理员，该内容已为你隐藏' },
])('a report hides the one card and says: $text', async ({ member, error, text }) => {
  if (member) await phone.login(member)
  if (error) phone.service.next({ action: 'member_inform/inform_add', error })
  const { safety, ids } = openFeed()
  await safety.report(car)
  expect(ids()).toEqual([1, 2, 3])

  phone.answers.actionSheet.push(2)
  await safety.report(car)
  expect(ids()).toEqual([1, 2])
  expect(phone.seen.at(-1)).toBe(`toast ${text}`)
})

test('whoever reports in Korean reads Korean, and the moderators the Chinese reason', async () => {
  await phone.login('sora')
  applyI18nLocale(i18n, 'ko')
  phone.answers.actionSheet.push(1)
  await openFeed().safety.report(car)
  expect(phone.seen.at(-1)).toContain('신고를 접수했어요')
  const report = phone.service.calls.find(({ action }) => action === 'member_inform/inform_add')
  expect(report?.fields.reason).toBe('色情或低俗内容')
})
