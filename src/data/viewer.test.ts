/*
 * Follows members through login, the arrival of the backend's key and the end of a session, and
 * checks under which names their things are stored at each step. The order of the steps matters:
 * `login` makes the account known, and `ensureApiKey` adds the backend's record and key. The names
 * are compared to the letter, since a changed one would no longer find what a member has stored.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { clearAllSessions, ensureApiKey } from '~/common/memberSession'
import { readSellerKey, readSellerProfile, storeSellerSession } from './shop/seller/session'
import {
  currentViewer,
  favoriteOwners,
  memberContact,
  minePageCacheKey,
  visitViewer,
} from './viewer'

it('knows members apart, each store in its own way', async () => {
  const phone = createTestPlatform()
  expect([favoriteOwners(), visitViewer(), currentViewer()]).toEqual([
    [],
    'guest',
    { suffixes: [], ownIds: [] },
  ])

  await phone.login('xiaomei')
  expect([favoriteOwners(), visitViewer(), currentViewer().suffixes]).toEqual([
    ['uid_u-xiaomei'],
    'u-xiaomei',
    ['_uni_u-xiaomei'],
  ])

  const key = await ensureApiKey()
  // The member id now comes first, so new things go under it, and the earlier names stay in the
  // lists. Favourites use the last 16 characters of the key, the other lists its first 32.
  expect([favoriteOwners(), visitViewer(), currentViewer()]).toEqual([
    ['member_101', 'uid_u-xiaomei', key.slice(-16)],
    'u-xiaomei',
    {
      suffixes: ['_member_101', '_uni_u-xiaomei', `_token_${key.slice(0, 32)}`],
      ownIds: ['101', 'u-xiaomei'],
    },
  ])
})

it('takes a new login for nobody but itself while the former record still lies there', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  await ensureApiKey()
  // Nothing is cleared before this login, so the backend's record still carries the uid of the
  // first member. It differs from the new one, and both record and key are left out.
  await phone.login('haneul')
  expect([favoriteOwners(), currentViewer()]).toEqual([
    ['uid_u-haneul'],
    { suffixes: ['_uni_u-haneul'], ownIds: ['u-haneul'] },
  ])
})

it('knows how to reach the member, as each form asks for it', async () => {
  const phone = createTestPlatform()
  expect(memberContact('produce')).toEqual({ name: '', mobile: '' })
  await phone.login('xiaomei')
  // The form for lessons reads the backend's record alone, which is still empty here, while
  // "produce" already finds the name in the account.
  expect(memberContact('lesson')).toEqual({ name: '', mobile: '' })
  expect(memberContact('produce').name).toBe('林小梅')
  await ensureApiKey()
  const contact = { name: '林小梅', mobile: '13700000101' }
  expect([memberContact('lesson'), memberContact('produce')]).toEqual([contact, contact])
  phone.platform.store.set('V1_MEMBER_INFO', { nickname: '梅梅', username: 'mei1990' })
  // Both forms look for a nickname before a username, so "mei1990" is not used.
  expect([memberContact('lesson').name, memberContact('produce').name]).toEqual(['梅梅', '梅梅'])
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
  // The second member sees neither key nor profile, yet both are found again below once the first
  // has logged in: they are kept for their owner, not lost.
  expect([readSellerKey(), readSellerProfile()]).toEqual(['', null])

  clearAllSessions()
  await phone.login('xiaomei')
  expect([readSellerKey(), readSellerProfile()]).toEqual(['seller-key', profile])
})

it('names what the personal centre has shown by its member', async () => {
  const phone = createTestPlatform()
  expect(minePageCacheKey()).toBe('MINE_PAGE_CACHE_V2_guest')
  await phone.login('xiaomei')
  expect(minePageCacheKey()).toBe('MINE_PAGE_CACHE_V2_u-xiaomei')
  phone.platform.store.set('V1_MEMBER_INFO', { member_info: { member_id: 1024, mobile: '137' } })
  // The id within `member_info` wins over the mobile beside it and over the account's uid.
  expect(minePageCacheKey()).toBe('MINE_PAGE_CACHE_V2_1024')
})
