/*
 * Drives the service through its own `fetch` with Request objects, so no port is opened, and
 * checks what callers get back. `signIn` logs in, syncs a session for a first key and returns
 * helpers bound to that service, so a test can go on from a signed-in state. Each test creates
 * services of its own, so planned answers, expired keys and resets do not pass between tests.
 */
import { expect, test, vi } from 'vitest'
import { createService, DroppedReply } from '.'

const origin = 'http://kelmo.test'

async function signIn(service = createService()) {
  const post = async (path: string, body: object, headers: Record<string, string> = {}) => {
    const request = new Request(`${origin}${path}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...headers },
      body: JSON.stringify(body),
    })
    return (await (await service.fetch(request)).json()) as Record<string, unknown>
  }
  const login = await post('/cloud/account/login', { username: 'xiaomei', password: 'kelmo123' })
  const sync = () =>
    post('/cloud/qm-auth-co/syncSession', {}, { authorization: `Bearer ${String(login.token)}` })
  return { service, post, sync, key: String((await sync()).key) }
}

test('fields are read alike wherever they stand, and the first that is not empty counts', async () => {
  const service = createService()
  // The empty `lang` in the address gives way to the body's 'ko', while `curpage` stays 2, though
  // each body says 3.
  const url = `${origin}/v1/area/area_list?lang=&curpage=2`
  const form = new FormData()
  form.append('lang', 'ko')
  form.append('curpage', '3')
  for (const body of [
    new URLSearchParams({ lang: 'ko', curpage: '3' }),
    form,
    JSON.stringify({ ra: 1, params: { lang: 'ko', curpage: 3 }, key: 'k' }),
  ]) {
    // Request sets the content type of the two form bodies itself, with the multipart boundary; a
    // plain string would go out as text.
    const headers = typeof body === 'string' ? { 'content-type': 'application/json' } : undefined
    await service.fetch(new Request(url, { method: 'POST', body, headers }))
    expect(service.calls.at(-1)?.fields).toMatchObject({ lang: 'ko', curpage: '2' })
  }
})

test('member actions take the key from header or field, until it expires', async () => {
  const { service, post, sync, key } = await signIn()
  // A second sync must not end the first key: the older one is sent as a header below, the newer
  // one as a field.
  const newer = String((await sync()).key)
  const upload = (headers: Record<string, string>, params = {}) =>
    post('/v1/member_lesson/image_upload', { params }, headers)

  const noFile = { code: 1, data: { error: '파일을 받지 못했어요. 다시 선택해 주세요' } }
  expect(await upload({ token: key }, { lang: 'ko' })).toEqual(noFile)
  expect(await upload({}, { lang: 'ko', key: newer })).toEqual(noFile)
  expect(await upload({})).toMatchObject({ code: 1, login: -1 })

  // Expiry ends the keys but not the login, so the same login token can fetch a working key.
  service.expire()
  expect(await upload({ token: key })).toMatchObject({ code: 1, login: -1 })
  expect(await upload({ token: String((await sync()).key) })).not.toHaveProperty('login')
})

test('the next answers can be changed, and only those', async () => {
  const { service, post, sync } = await signIn()
  const areas = () => post('/v1/area/area_list', {})

  service.next({ action: 'area/area_list', data: { area_list: null, more: 1 } })
  service.next({ action: 'area/area_list', error: '太忙了' })
  service.next({ action: 'area/area_list', drop: true })
  // Waits behind four calls to another action, which shows that planned answers are kept by
  // action. The null takes the field out of the real answer.
  service.next({ action: 'qm-auth-co/syncSession', data: { key: null } })
  expect(await areas()).toEqual({ code: 0, data: { more: 1 } })
  expect(await areas()).toEqual({ code: 1, data: { error: '太忙了' } })
  await expect(areas()).rejects.toThrow(DroppedReply)
  expect(await areas()).toHaveProperty('data.area_list')
  expect(await sync()).not.toHaveProperty('key')
  expect(await sync()).toHaveProperty('key')
})

test('an unknown or broken address gets an answer all the same', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { post } = await signIn()
  // A plain lookup would find `constructor` on the object's prototype, and `%ZZ` cannot be
  // percent-decoded.
  for (const path of ['/v1/no/such', '/v1/constructor', '/v1/%ZZ/x']) {
    expect(await post(path, {})).toMatchObject({ code: 404 })
  }
  expect(warn).toHaveBeenCalledTimes(3)
  warn.mockRestore()
})

test('a page from elsewhere moves no switch', async () => {
  const service = createService()
  const reset = (headers: HeadersInit) =>
    service.fetch(new Request(`${origin}/test/reset`, { method: 'POST', headers }))
  // Taken out once, since the getter gives a new object after a reset; comparing identity shows
  // whether a reset ran.
  const { world } = service
  expect((await reset({ origin: 'http://shop.example' })).status).toBe(403)
  expect((await reset({ 'sec-fetch-site': 'cross-site' })).status).toBe(403)
  expect(service.world).toBe(world)
  expect((await reset({ origin, 'sec-fetch-site': 'same-origin' })).status).toBe(200)
  expect(service.world).not.toBe(world)
})

test.each([
  ['cross-site', '/v1/area/area_list', 403],
  ['cross-site', '/data/upload/sofa-1.jpg', 200],
  ['same-site', '/v1/area/area_list', 200],
])('whoever comes %s to %s gets a %i', async (site, path, status) => {
  const request = new Request(origin + path, { headers: { 'sec-fetch-site': site } })
  expect((await createService().fetch(request)).status).toBe(status)
})

test('a body that is sent in pieces meets the same limit', async () => {
  const service = createService()
  const piece = new Uint8Array(15 * 1024 * 1024)
  const send = async (pieces: number) => {
    const body = new ReadableStream<Uint8Array>({
      // The old value is tested before it is lowered: with 1, the first pull sends a piece and the
      // second closes the stream.
      pull: (stream) => (pieces-- ? stream.enqueue(piece) : stream.close()),
    })
    // A stream announces no length, so the limit has to be met while reading. `duplex` is required
    // for a streamed body.
    const request = { method: 'POST', body, duplex: 'half' }
    return (await service.fetch(new Request(`${origin}/v1/area/area_list`, request))).status
  }
  // One piece is 15 MiB and passes, eight are 120 MiB and do not.
  expect([await send(1), await send(8)]).toEqual([200, 413])
})
