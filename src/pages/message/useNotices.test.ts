/*
 * Follows the notice list from opening to reading, reporting and blocking, on a test platform with
 * a scripted service. Each test opens the list for one category, and answers to dialogs or
 * failures are queued before the step that uses them. Loads started by the page itself run
 * unawaited, so their results are polled for.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { syncMemberSession } from '~/common/memberSession'
import { currentMessageBadgeCount } from '~/data/messages/summary'
import { useNotices } from './useNotices'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Without a type the query is empty, and the list falls back to the category system.
 */
const open = (type?: string) => openTestPage(useNotices, type ? { type } : {}, 'pages/message/list')
const center = 'member_message_center'

test('who logs in on the way finds their notices, and has read them', async () => {
  const { page, state: list } = open()
  expect(phone.seen).toEqual([
    `open /pages/account/login?returnUrl=${encodeURIComponent('/pages/message/list?type=system')}`,
  ])
  // Coming back from the login is a hide and a show. The show finds a member and no data yet, and
  // so starts the load.
  page.run('hide')
  await phone.login()
  page.run('show')
  await expect.poll(() => list.notices.value.length).toBe(5)
  // The list appears before the service has confirmed the reading, so the unread marks go a little
  // later.
  await expect.poll(() => list.notices.value.some(({ unread }) => unread)).toBe(false)
  expect([list.title.value, currentMessageBadgeCount()]).toEqual(['通知消息', 4])
})

test('a failure says so, and the next try brings the list', async () => {
  await phone.login()
  // Hits the load that opening the page starts. The one below lets the second list arrive, but not
  // its reading: two notices stay unread and load doesn't throw.
  phone.service.next({ action: `${center}/items`, error: '系统繁忙' })
  const { state: list } = open('interaction')
  await expect.poll(() => list.state.value).toBe('error')
  phone.service.next({ action: `${center}/mark_read`, error: '系统繁忙' })
  await list.load()
  expect(list.notices.value.filter(({ unread }) => unread)).toHaveLength(2)
})

test('a reported notice leaves alone, a blocked neighbour with all of theirs', async () => {
  await phone.login()
  await syncMemberSession()
  const { state: list } = open('interaction')
  await list.load()
  const writers = () => list.notices.value.map(({ authorId }) => authorId)
  expect(writers()).toEqual(['104', '103', '101', '103', '105'])

  // Queued before report asks; this answer picks the reason that is checked at the end.
  phone.answers.actionSheet.push(1)
  await list.report(list.notices.value[0]!)
  expect(writers()).toEqual(['103', '101', '103', '105'])
  phone.answers.confirm.push(true)
  // The first notice is now one by 103, who wrote two. Blocking takes both, from four down to two,
  // while the report above took a single one.
  await list.block(list.notices.value[0]!)
  expect(writers()).toEqual(['101', '105'])

  // Reports and blocks go out through the same action. The ending of action_type tells them apart.
  const sent = phone.service.calls.filter(({ action }) => action.endsWith('inform_add'))
  expect(sent.map(({ fields }) => [fields.action_type, fields.content_id, fields.reason])).toEqual([
    ['community_comment_report', '5', '骚扰辱骂'],
    ['community_comment_block', '4', expect.any(String)],
  ])
})
