/*
 * Runs `v1Request` and `v1PostJson` against the test platform's service and checks what was sent,
 * how often, and how failures are told. Answers are planned first and used up in order, and the
 * service's list of calls then shows repeats and session syncs. The tests follow a member's key
 * through its life: fetched by the first call that needs it, renewed once when refused, shared by
 * calls that run together, and out of reach for a call whose member has left.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { keepNewestKey } from '../../tests/support/service'
import { writeStored } from '~/platform/store'
import { greetMember } from './lastMember'
import { endMember, ensureApiKey, getApiKey } from './memberSession'
import { isAuthError, v1PostJson, v1Request } from './v1Api'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Refused on two counts, `login` and the word in `error`; either is enough to have the key
 * renewed.
 */
const expired = '{"code":1,"login":-1,"data":{"error":"expired"}}'

/** Plans the next answers of one action. */
function plan(...texts: string[]) {
  for (const text of texts) phone.service.next({ action: 'notes/list', text })
}

/**
 * Session syncs land in the same list, so calls are counted by action.
 */
const calls = (action = 'notes/list') =>
  phone.service.calls.filter((call) => call.action === action)

test('a call carries the language and, for a member, the key twice', async () => {
  await phone.login()
  plan('{"code":0}', '{"code":0}')
  await v1Request('notes', 'list', { ra: 5, lang: 'ko' })
  await v1PostJson('notes', 'list', { title: 'a' }, { withAuth: true })
  const [open, member] = calls()
  // `ra` is fixed and replaces the caller's 5, whereas a language named by the caller stays. Even
  // with a member logged in, no key goes into a call without `withAuth`.
  expect(open?.fields).toEqual({ ra: '1', lang: 'ko', locale: 'zh-Hans' })
  // The JSON body is built without the envelope and so has no `locale` or `lang`.
  expect(member?.fields).toEqual({ ra: 1, title: 'a', key: getApiKey() })
  expect(member?.headers.token).toBe(getApiKey())
})

test('a key that is no longer good is renewed once and the call repeated', async () => {
  await phone.login()
  plan(expired, '{"code":0,"data":"mine"}')
  const { data } = await v1Request('notes', 'list', {}, { withAuth: true })
  const [first, second] = calls()
  expect(data).toBe('mine')
  expect(second?.fields.key).toBe(getApiKey())
  expect(second?.fields.key).not.toBe(first?.fields.key)

  // Both answers refuse the key. The second attempt is not repeated, so this adds two calls to the
  // two above.
  plan(expired, expired)
  await expect(v1Request('notes', 'list', {}, { withAuth: true })).rejects.toMatchObject({
    isAuthRequired: true,
  })
  expect(calls()).toHaveLength(4)
})

test('calls that find their key expired together go on with one new key', async () => {
  await phone.login()
  await ensureApiKey()
  phone.service.expire()
  keepNewestKey(phone.service)
  // A call that hears of the expiry late finds that `getApiKey()` is no longer the key it sent,
  // and takes the stored one without another sync.
  phone.service.next({ action: 'member_index/index', delay: 30, times: 4 })
  const answers = Array.from({ length: 12 }, () =>
    v1Request('member_index', 'index', {}, { withAuth: true }),
  )
  await expect(Promise.all(answers)).resolves.toHaveLength(12)
  // One for the key that expired, one for the new one.
  expect(calls('qm-auth-co/syncSession')).toHaveLength(2)
})

test.each(['{"code":0}', expired])(
  'what a member has sent goes no further once somebody else has the phone: %s',
  async (text) => {
    await phone.login()
    greetMember()
    await ensureApiKey()
    // The delay keeps the answer on its way while the member changes.
    phone.service.next({ action: 'notes/list', text, delay: 30 })
    const sent = v1Request('notes', 'list', {}, { withAuth: true })
    // Set up before the member changes, so that the rejection already has a handler when it comes.
    const failure = expect(sent).rejects.toMatchObject({ errMsg: 'request:fail cancel' })
    endMember()
    await phone.login('haneul')
    greetMember()
    const key = await ensureApiKey()
    await failure
    // Success or refusal, the late answer ends as `memberGone`: the call isn't repeated with the
    // second member's key, nor is that key cleared.
    expect([calls().length, getApiKey()]).toEqual([1, key])
  },
)

test('a member call without a login is refused before anything is sent', async () => {
  await expect(v1Request('notes', 'list', {}, { withAuth: true })).rejects.toMatchObject({
    isAuthRequired: true,
    message: '登录后可购买商品',
  })
  // Not even a session sync is tried: without an account login `ensureApiKey` answers an empty
  // text at once.
  expect(phone.service.calls).toEqual([])
})

test.each([
  { answer: { error: 'server busy' }, message: 'server busy', asksForLogin: true },
  { answer: { drop: true }, message: '操作失败，请稍后重试', asksForLogin: false },
])('a session sync that fails with $answer is told as what it was', async (row) => {
  await phone.login()
  // The call itself fetches the first key, so it meets this failure. An answered refusal is marked
  // `isQmAuthSyncError`, a lost call `isUndone`, and only the first of these asks for a login.
  phone.service.next({ action: 'qm-auth-co/syncSession', ...row.answer })
  const failure: unknown = await v1Request('notes', 'list', {}, { withAuth: true }).catch(
    (error) => error,
  )
  expect(failure).toMatchObject({ message: row.message })
  expect(isAuthError(failure)).toBe(row.asksForLogin)
})

test('another base answers for one that is silent or unreadable, not for one that refuses', async () => {
  writeStored('V1_API_BASE', 'https://other.example')
  phone.service.next({ action: 'notes/list', drop: true })
  plan('{"code":0,"data":1}', '<html>', '{"code":0,"data":2}', '{"code":1,"data":{"error":"满了"}}')
  expect((await v1Request('notes', 'list')).data).toBe(1)
  expect((await v1Request('notes', 'list')).data).toBe(2)
  await expect(v1Request('notes', 'list')).rejects.toMatchObject({
    message: '满了',
    requestUrl: 'https://other.example/v1/notes/list',
  })
  // Two for the silent base, two for the unreadable one, and one for the refusal.
  expect(calls()).toHaveLength(5)
})
