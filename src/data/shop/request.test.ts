/*
 * Drives the shop's request functions against a test platform and looks at the calls it recorded.
 * A reply for any action is queued before each test; tests that need particular answers reset the
 * service first and queue their own. Between them they cover which key is sent, the language
 * fields, answers without envelope and refusals.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { isInvalidResponseError } from '~/common/v1Api'
import { requestMallApi, requestMallRoot, requestSellerApi } from './request'
import { storeSellerSession } from './seller/session'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  phone.service.next({ action: '*', times: 9, text: '{"code":"0","data":{"a":1},"page_total":2}' })
})

/**
 * These tests look at the key alone, but a session is stored with a profile.
 */
const profile = { sellerName: '', storeName: '', sellerType: '', storeType: '', storeId: 0 }
const lastCall = () => phone.service.calls.at(-1)

it("sends the seller's key, else the member's, else none", async () => {
  phone.service.reset()
  // Queues one answer for each call, then returns the key among the sent fields and the token
  // header, which has to stay unset in all three cases.
  const ask = async () => {
    phone.service.next({ action: 'seller_center/statistics', text: '{"code":0}' })
    await requestSellerApi('seller_center', 'statistics', {}, { auth: true, post: true })
    return [lastCall()?.fields.key, lastCall()?.headers.token]
  }
  expect(await ask()).toEqual([undefined, undefined])
  await phone.login()
  const key = await ensureApiKey()
  expect(await ask()).toEqual([key, undefined])
  // Stored while the member is still logged in, which shows that the seller's key goes before the
  // member's.
  storeSellerSession('seller-key', profile)
  expect(await ask()).toEqual(['seller-key', undefined])
})

it("renews the member's key for the owner of a personal store", async () => {
  phone.service.reset()
  await phone.login('haneul')
  await ensureApiKey()
  phone.service.expire()
  const ask = () => requestSellerApi('seller_center', 'statistics', {}, { auth: true })
  // No seller key is stored, so the refused call is sent again with a renewed member key; the
  // store's id shows that the answer got through.
  expect((await ask()).data).toMatchObject({ store_id: 202 })

  phone.service.expire()
  // Now the renewal fails as well. It is asked twice because the same message has to come after
  // the first failure too.
  phone.service.next({ action: 'qm-auth-co/syncSession', error: 'token expired' })
  await expect(ask()).rejects.toThrow('登录状态已失效，请重新登录')
  await expect(ask()).rejects.toThrow('登录状态已失效，请重新登录')
})

it('names the language in the address, unless the caller has', async () => {
  const reply = await requestMallApi('items', 'list', {}, { query: { curpage: 2, lang: 'ko' } })
  // The caller's `lang` replaces the default but keeps its place in the address, since overwriting
  // a key in a spread doesn't move it.
  expect(new URL(lastCall()?.url ?? '').search).toMatch(/^\?locale=zh-Hans&lang=ko&curpage=2&/)
  expect(reply).toMatchObject({ data: { a: 1 }, pageTotal: 2 })
})

it('takes an answer without envelope only where that was asked for', async () => {
  phone.service.reset()
  phone.service.next({ action: '*', times: 2, text: '{"orders":3}' })
  // Caught as a value, so that both its kind and its fields can be checked.
  const failure = await requestMallRoot().catch((error: unknown) => error)
  expect(isInvalidResponseError(failure)).toBe(true)
  expect(failure).toMatchObject({
    requestUrl: 'http://kelmo.test/v1/',
    responseData: { orders: 3 },
  })
  const reply = await requestSellerApi(
    'seller_center',
    'statistics',
    {},
    { allowPlainObject: true },
  )
  expect(reply.data).toEqual({ orders: 3 })
})

it("passes the backend's refusal on", async () => {
  phone.service.reset()
  phone.service.next({ action: '*', error: '订单已取消' })
  // Without `auth` the key handling is skipped, so the refusal arrives just as it was read from
  // the reply.
  await expect(requestSellerApi('seller_order', 'order_cancel')).rejects.toMatchObject({
    isApiError: true,
    message: '订单已取消',
  })
})
