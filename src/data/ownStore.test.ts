/*
 * Follows a viewer's lists and records through guest use, login and a change of member, and checks
 * what they read and which keys they lie under. Login and ensureApiKey are separate steps, so that
 * the first test can write between them.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { clearAllSessions, ensureApiKey } from '~/common/memberSession'
import { ownList, ownRecord } from './ownStore'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

async function login(username: string) {
  clearAllSessions()
  await phone.login(username)
  await ensureApiKey()
}

it('keeps what was written before the login was synced', async () => {
  const hearts = ownRecord('HEARTS')
  const words = ownList('WORDS')
  await phone.login('xiaomei')
  hearts.write({ a: 1, b: 1 })
  words.write(['old'])
  await ensureApiKey()
  expect([hearts.read(), words.read()]).toEqual([{ a: 1, b: 1 }, ['old']])

  hearts.write({ a: 2 })
  words.write(['new', ...words.read()])
  expect([hearts.read(), words.read()]).toEqual([{ a: 2 }, ['new', 'old']])
  // One key each is left: the writes after the sync removed whatever lay under the earlier names.
  expect([...phone.stored.keys()].filter((key) => /HEARTS|WORDS/.test(key))).toEqual([
    'HEARTS_member_101',
    'WORDS_member_101',
  ])
})

it("hands a guest's list to the first member alone, and only where that is wanted", async () => {
  const places = ownList('PLACES', { fromGuest: true })
  const blocks = ownList('BLOCKS')
  places.write(['park'])
  blocks.write([7])

  await login('xiaomei')
  expect([places.read(), blocks.read()]).toEqual([['park'], []])
  await login('haneul')
  expect([places.read(), blocks.read()]).toEqual([[], []])
  // A guest again: nobody took the blocks, while the places had moved to the first member.
  clearAllSessions()
  expect([places.read(), blocks.read()]).toEqual([[], [7]])
})
