/*
 * Takes the seller centre through whole tasks on a test platform: shipping an order, taking goods
 * down and logging in. The personal store is reached with the member's key alone, the merchant's
 * store after loginSeller. Each test gets a new platform, but within a test the service remembers
 * changes, so the steps depend on their order.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { deleteSellerGoods, fetchSellerGoods, setSellerGoodsVisible } from './goods'
import { loginSeller } from './login'
import {
  fetchExpressCompanies,
  fetchSellerDelivery,
  fetchSellerOrderDetail,
  fetchSellerOrders,
  sellerDeliverOrder,
} from './orders'
import { serializePhpArray } from './phpArray'
import { hasSellerSession, readSellerProfile } from './session'
import { fetchSellerStatistics } from './statistics'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

it('writes a record as the backend keeps it', () => {
  // "延吉 7" has four characters but eight bytes: three for each Chinese one, and one each for the
  // space and the digit.
  expect(serializePhpArray({ phone: '13800001234', area: '延吉 7', dlyp: 0 })).toBe(
    'a:3:{s:5:"phone";s:11:"13800001234";s:4:"area";s:8:"延吉 7";s:4:"dlyp";i:0;}',
  )
  // 1.5 is no integer, so it is written as text, and null becomes an empty text.
  expect(serializePhpArray({ a: 1.5, b: true, c: null })).toBe(
    'a:3:{s:1:"a";s:3:"1.5";s:1:"b";b:1;s:1:"c";s:0:"";}',
  )
})

it('ships an order of the personal store', async () => {
  await phone.login('haneul')
  // No seller logs in here, so the calls below go out with this key.
  await ensureApiKey()
  expect(await fetchSellerStatistics()).toMatchObject({ deliveryCount: 1, storeId: 202 })
  const { list } = await fetchSellerOrders({ stateType: 'state_pay' })
  expect(list).toMatchObject([{ id: 6003, statusText: '待发货', canDeliver: true }])

  // The detail gives the receiver and the list gives the company, both of which the shipping
  // needs.
  const [orderInfo, companies] = await Promise.all([
    fetchSellerOrderDetail(6003),
    fetchExpressCompanies(),
  ])
  const company = companies.list[0]
  const shipping = { shippingExpressId: company?.id, shippingCode: 'SF100' }
  // `orderId` is left out, so the id from the order's detail is used.
  await sellerDeliverOrder({ orderInfo, ...shipping })
  expect(await fetchSellerDelivery(6003)).toMatchObject({
    expressName: company?.name,
    shippingCode: 'SF100',
    stages: [{ shippingCode: 'SF100' }],
  })
})

it("opens a merchant's store with its orders, and takes its goods down", async () => {
  await phone.login('wangshifu')
  // The refused login comes first, while no seller is stored yet, so the next check shows that it
  // left no session behind.
  await expect(loginSeller('nobody', 'secret')).rejects.toMatchObject({ isApiError: true })
  expect(hasSellerSession()).toBe(false)
  await loginSeller('songjiang', 'secret')
  expect(readSellerProfile()).toMatchObject({ sellerName: 'songjiang', storeId: 301 })

  const { list } = await fetchSellerOrders({ stateType: 'state_pay' })
  expect(list).toMatchObject([{ id: 6008, buyerName: '138*****234' }])

  // Fetches again on each call, as the changes below don't return the new list.
  const online = async () => (await fetchSellerGoods({ itemsType: 'online' })).list
  const [first, second] = await online()
  // The change goes by `commonId`, while the check at the end compares `id`.
  await setSellerGoodsVisible([first?.commonId ?? 0], false)
  await deleteSellerGoods([second?.commonId ?? 0])
  const left = (await online()).map(({ id }) => id)
  expect(left).not.toContain(first?.id)
  expect(left).not.toContain(second?.id)
})

it('keeps nothing of a seller whose login comes when somebody else holds the phone', async () => {
  await phone.login('wangshifu')
  // The delay keeps the seller's answer waiting until the other member has logged in, which is
  // also why the login isn't awaited at once.
  phone.service.next({ action: 'seller_login/index', delay: 30 })
  const login = loginSeller('songjiang', 'secret')
  await phone.login('sora')
  await expect(login).rejects.toThrow()
  expect([...phone.stored.keys()].filter((name) => name.startsWith('SELLER'))).toEqual([])
})

it('knows the seller by the typed name when the backend sends no other', async () => {
  // The answer has no name, type or key. The name comes from what was typed and the type from the
  // default; the profile can be read, but without a key there is no session.
  phone.service.next({ action: 'seller_login/index', text: '{"code":0,"data":{"store_id":7}}' })
  await loginSeller('songjiang', 'secret')
  expect(readSellerProfile()).toMatchObject({ sellerName: 'songjiang', sellerType: 'merchant' })
  expect(hasSellerSession()).toBe(false)
})
