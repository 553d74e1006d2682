/*
 * Runs `useSupport` on a test platform and checks sending a question, the login of a guest and
 * articles that arrive out of order. Replies that are refused or late are queued by action name
 * just before the call they are meant for.
 */
import { expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { useSupport } from './useSupport'

/**
 * The login comes first because consults are loaded for members only. Both waits let the loads of
 * the opening page end, so that later counts start from two.
 */
async function open() {
  const phone = createTestPlatform()
  await phone.login()
  const { state: support } = openTestPage(useSupport)
  await vi.waitFor(() => expect(support.consults).toHaveLength(2))
  await vi.waitFor(() => expect(support.help.current.items.length).toBeGreaterThan(0))
  return { ...phone, support }
}

test('a question is sent once and stands among the open ones; a refused one stays typed', async () => {
  const { support, service, seen } = await open()
  await support.ask()
  support.content = ' 怎么换头像？ '
  service.next({ action: 'member_mallconsult/add', error: '系统繁忙' })
  await support.send()
  expect(seen.at(-1)).toBe('toast 系统繁忙')
  expect(support).toMatchObject({ isAsking: true, content: ' 怎么换头像？ ' })

  // Two sends at once add one question, from 2 to 3, since the second finds the first still busy.
  await Promise.all([support.send(), support.send()])
  await vi.waitFor(() => expect(support.consults).toHaveLength(3))
  expect(support).toMatchObject({ isAsking: false, content: '', summary: '共3条，2条待处理' })
})

test('a guest logs in before anything is typed, and is greeted by name', async () => {
  const { seen, login } = createTestPlatform()
  const { state: support, cover } = openTestPage(useSupport)
  await support.ask()
  expect(support.isAsking).toBe(false)
  expect(seen.at(-1)).toContain('login')

  // Covering and uncovering the page plays the trip to the login: the show that follows reads the
  // user and the consults again.
  cover()
  await login()
  cover(false)
  expect(support.greeting).toContain('小梅')
  await vi.waitFor(() => expect(support.consults).toHaveLength(2))
})

test('an article that comes late never shows over another one', async () => {
  const { support, service } = await open()
  const [slow, quick] = support.help.current.items
  if (!slow || !quick) throw new Error('There are two articles')
  service.next({ action: 'article/show', delay: 50 })
  const late = support.open(slow)
  await support.open(quick)
  await late
  expect(support.article?.id).toBe(quick.id)
  expect(support.article?.contentHtml).not.toBe('')
})
