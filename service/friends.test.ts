/*
 * Plays through one friendship as a member would, by calling the service: naming, adding, blocking
 * and listing.
 */
import { expect, test } from 'vitest'
import { column, createCaller } from '../tests/support/service'

test('a friend keeps an alias, and a blocked one shows only where it is asked for', async () => {
  const { as } = createCaller()
  const sora = await as('sora')
  const xiaomei = { member_id: 101 }
  const names = async (fields = {}) =>
    column(await sora('member_friend/list', fields), 'friend_list', 'friend_alias')

  // Refused, because an alias needs a friendship to be stored in.
  expect(await sora('member_friend/alias', { ...xiaomei, alias: '옆집' })).toMatchObject({
    code: 1,
  })
  await sora('member_friend/add', xiaomei)
  await sora('member_friend/alias', { ...xiaomei, alias: '옆집' })
  expect(await names()).toEqual(['옆집'])
  await sora('member_friend/block', xiaomei)
  // The alias is still there after blocking, which changes only the status.
  expect([await names(), await names({ include_blocked: 1 })]).toEqual([[], ['옆집']])
  expect(await sora('member_friend/add', { member_id: 106 })).toMatchObject({ code: 1 })
})
