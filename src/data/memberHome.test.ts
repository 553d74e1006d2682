/*
 * Runs the member's home, the trade chat and the friend functions against the test platform,
 * partly as a guest and partly after a login. Other tests hand the mappers small replies directly,
 * to pin which field wins and what stands in for a missing one. Masking of mobile numbers is
 * checked along the way.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { mapFriend, requestFriendAdd } from './friends'
import { fetchMemberHome, mapMemberHomeTab } from './memberHome'
import { normalizeTradeChat, prepareTradeChat } from './tradeChat'

it("shows a member's home to guests and tells its owner", async () => {
  const phone = createTestPlatform()
  // A limit of 0 is falsy, so the request goes out with the default of 6.
  const guest = await fetchMemberHome({ memberId: 102, limit: 0 })
  expect(guest).toMatchObject({
    profile: { name: '하늘', isOwner: false },
    ratingAverage: 4.7,
    ratingCount: 3,
  })
  expect(guest.reviews.map(({ reviewerName }) => reviewerName)).toContain('139*****678')
  expect(guest.tabs[0]?.list[0]).toMatchObject({ type: guest.tabs[0]?.type })

  await phone.login('haneul')
  // The home request carries the viewer's key as a plain parameter, so the key has to be there
  // before the owner can be recognized.
  await ensureApiKey()
  expect((await fetchMemberHome({ storeId: 202 })).profile.isOwner).toBe(true)
})

it('shows no mobile number as a name', async () => {
  createTestPlatform()
  const { profile } = await fetchMemberHome({ memberId: 103 })
  // Only `name` is masked; `memberName` keeps the account name whole.
  expect(profile).toMatchObject({ name: '138*****234', memberName: '13800001234' })
})

it('names a tab by its type when nothing else does', () => {
  expect(mapMemberHomeTab({ type: 'lesson' })).toMatchObject({
    key: 'lesson',
    titleZh: 'lesson',
    titleKo: 'lesson',
    list: [],
  })
})

it('finds out who answers for an item', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  const target = await prepareTradeChat({ itemsId: 1002, saleScene: 'personal_used' })
  // Both spellings of the conversation's id must hold the same value.
  expect(target).toMatchObject({ user_id: 'u-13800001234', conversationId: target.conversation_id })
  expect(target.conversation_id).toBeTruthy()
  await expect(prepareTradeChat({ itemsId: 1001 })).rejects.toThrow()
})

// In the second reply the outer `user_id` wins over the seller's `uid`, yet the picture still
// comes from the seller's record.
it.each([
  [{ conversation: { to_uid: 'a', id: 5 } }, { user_id: 'a', conversationId: '5' }],
  [
    { user_id: 'a', seller: { uid: 'b', avatar: 'b.jpg' } },
    { sellerUniUid: 'a', seller_avatar: 'b.jpg' },
  ],
  [{ note: 1 }, { note: 1 }],
])('reads the seller from %o', (reply, known) => {
  expect(normalizeTradeChat(reply)).toMatchObject(known)
})

it('reads friends, their numbers masked', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  expect(await requestFriendAdd({ member_id: 103, source_type: 'friend_manage' })).toMatchObject({
    id: 103,
    name: '138*****234',
    mobile: '138****1234',
    friendStatus: 'accepted',
    hasAvatar: false,
  })
  const portrait = 'http://kelmo.test/data/upload/common/default_user_portrait.png'
  // A friend keeps the default portrait as a picture, where `resolveAvatar` would answer an empty
  // one.
  expect(mapFriend({ friend_alias: '13800001234', avatar: portrait })).toMatchObject({
    name: '138****1234',
    friendStatus: 'none',
    avatar: portrait,
    hasAvatar: true,
  })
})
