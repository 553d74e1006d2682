/*
 * Runs createCloud against the test platform's service and checks what its interceptors get to
 * see. setUp writes the request and the four hooks into one list, so the tests can compare order
 * as well as content. The tests then cover a login that works, two that fail and a gateway that
 * answers with HTML.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { isAuthSessionError } from '~/common/accountBridge'
import { createCloud } from './cloud'

function setUp() {
  const { platform, service } = createTestPlatform()
  const seen: string[] = []
  const cloud = createCloud({
    base: 'http://kelmo.test/cloud',
    request(options) {
      seen.push('sent')
      return platform.http.request(options)
    },
    token: () => '',
  })
  cloud.interceptCalls({
    before: ({ object, method, params }) =>
      seen.push(`before ${object}.${method} ${JSON.stringify(params)}`),
    success: () => seen.push('success'),
    fail: (failure) => seen.push(`fail ${JSON.stringify(failure)}`),
    complete: () => seen.push('complete'),
  })
  const login = (password: string) =>
    cloud.cloudObject?.('account').login?.({ username: 'xiaomei', password })
  return { service, seen, login }
}

test('the interceptor sees the call in the same turn, before it leaves', async () => {
  const { seen, login } = setUp()
  // Not awaited yet: the list then holds just what ran synchronously, up to the request itself. An
  // await before the hook or the request would leave it shorter here.
  const answer = login('kelmo123')
  expect(seen).toEqual([
    'before account.login [{"username":"xiaomei","password":"kelmo123"}]',
    'sent',
  ])
  await expect(answer).resolves.toMatchObject({ uid: 'u-xiaomei' })
  expect(seen.slice(2)).toEqual(['success', 'complete'])
})

test('what a failed login leaves for the log holds no password', async () => {
  const { service, seen, login } = setUp()
  // A careless server repeats what it was sent.
  service.next({ action: 'account/login', data: { params: { password: 'secret-1' } } })
  // A refusal with an errCode resolves, a dropped call rejects. Both have to pass through the fail
  // hook, hence the two failures below.
  await expect(login('secret-1')).resolves.toMatchObject({ errCode: 'account-wrong-password' })
  service.next({ action: 'account/login', drop: true })
  await expect(login('secret-1')).rejects.toHaveProperty('errMsg')

  const failures = seen.filter((each) => each.startsWith('fail'))
  expect(failures).toHaveLength(2)
  expect(failures[0]).toContain('account-wrong-password')
  expect(failures.join()).not.toContain('secret-1')
})

test("a gateway's error page is not taken for a lost login", async () => {
  const { service, login } = setUp()
  // The page is text and no record, so the client throws its own errMsg and none of the page's
  // words reach the caller.
  service.next({ action: 'account/login', status: 502, text: '<h1>Session not found</h1>' })
  const failure: unknown = await login('kelmo123')?.catch((error: unknown) => error)
  expect(failure).toEqual({ errMsg: '服务暂时没有回应，请稍后再试' })
  expect(isAuthSessionError(failure)).toBe(false)
})
