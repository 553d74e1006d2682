import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { clearAllSessions } from '~/common/session'
import { ensureApiKey } from '~/common/v1Api'
import { readSellerKey, readSellerProfile, storeSellerSession } from './shop/seller/session'
import { favoriteOwners, safetyViewer, visitViewer } from './viewer'

it('knows members apart, each store in its own way', async () => {
  const phone = createTestPlatform()
  expect([favoriteOwners(), visitViewer(), safetyViewer()]).toEqual([
    [],
    'guest',
    { suffix: '', ownIds: [] },
  ])

  await phone.login('xiaomei')
  expect([favoriteOwners(), visitViewer(), safetyViewer().suffix]).toEqual([
    ['uid_u-xiaomei'],
    'u-xiaomei',
    '_uni_u-xiaomei',
  ])

  const key = await ensureApiKey()
  expect([favoriteOwners(), visitViewer(), safetyViewer()]).toEqual([
    ['member_101', key.slice(-16)],
    'u-xiaomei',
    { suffix: '_member_101', ownIds: ['101', 'u-xiaomei'] },
  ])
})

it("keeps a seller's session from the next member on the phone", async () => {
  const phone = createTestPlatform()
  const profile = {
    sellerName: 'mei',
    storeName: '小店',
    sellerType: '',
    storeType: '',
    storeId: 7,
  }
  await phone.login('xiaomei')
  storeSellerSession('seller-key', profile)

  clearAllSessions()
  await phone.login('haneul')
  expect([readSellerKey(), readSellerProfile()]).toEqual(['', null])

  clearAllSessions()
  await phone.login('xiaomei')
  expect([readSellerKey(), readSellerProfile()]).toEqual(['seller-key', profile])
})
