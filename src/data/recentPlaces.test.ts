/*
 * Runs the two place lists and one word list against a simulated platform that is created anew
 * before every test. Places are pushed, removed and read back through the exported functions
 * alone, which shows what counts as the same place, how long a list grows and whose it is when
 * members change on one phone.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { clearAllSessions } from '~/common/memberSession'
import {
  HOME_PLACES,
  pushRecentLocation,
  readRecentLocations,
  removeRecentLocation,
  TRADE_PLACES,
} from './recentPlaces'
import { recentWords } from './recentWords'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const labels = (key: string) => readRecentLocations(key).map(({ fullLabel }) => fullLabel)
const yanji = { fullLabel: '延边自治州 延吉市', shortLabel: '延吉市' }
const henan = { fullLabel: '延吉市 河南街道', shortLabel: '河南街道' }
const home = { areaInfo: '延吉市 公园街道', detailAddress: '3号楼', areaId: 105 }

// "延边自治州 延吉市" ends with "延吉市", so the home list keeps one of the two, while "延吉市 河南街道" only begins
// with it and becomes a second entry. The trade list goes by id and signature instead, and there
// the ids 7 and '7' are equal. Coordinates alone are no name, so the last place isn't stored.
test.each([
  { key: HOME_PLACES, before: { fullLabel: '延吉市' }, place: yanji, count: 1 },
  { key: HOME_PLACES, before: { fullLabel: '延吉市' }, place: henan, count: 2 },
  { key: TRADE_PLACES, before: { fullLabel: '延吉市' }, place: yanji, count: 2 },
  { key: TRADE_PLACES, before: home, place: { ...home }, count: 1 },
  { key: TRADE_PLACES, before: home, place: { ...home, detailAddress: '4号楼' }, count: 2 },
  { key: TRADE_PLACES, before: { ...home, id: 7 }, place: { ...henan, id: '7' }, count: 1 },
  { key: TRADE_PLACES, before: home, place: { latitude: 42.9 }, count: 1 },
])('$place after $before leaves $count places', ({ key, before, place, count }) => {
  pushRecentLocation(key, before)
  pushRecentLocation(key, place)
  expect(readRecentLocations(key)).toHaveLength(count)
})

test('the thirteenth place drops the oldest', () => {
  // None of these names ends with another one ("第11区" doesn't end with "第1区"), so the home list's
  // name matching merges none of them.
  for (let n = 1; n <= 13; n++) pushRecentLocation(HOME_PLACES, { fullLabel: `第${n}区` })
  expect(labels(HOME_PLACES)).toHaveLength(12)
  expect(labels(HOME_PLACES).at(0)).toBe('第13区')
  expect(labels(HOME_PLACES).at(-1)).toBe('第2区')
})

test('a place goes by its id, and from the home list by its name too', () => {
  for (const key of [HOME_PLACES, TRADE_PLACES]) {
    pushRecentLocation(key, yanji)
    pushRecentLocation(key, { ...henan, id: 7 })
    removeRecentLocation(key, 7)
    expect(labels(key)).toEqual([yanji.fullLabel])
    // This name is the end of yanji's, which is enough for a removal in the home list only.
    removeRecentLocation(key, { fullLabel: '延吉市' })
  }
  expect(labels(HOME_PLACES)).toEqual([])
  expect(labels(TRADE_PLACES)).toEqual([yanji.fullLabel])
})

test("the next member reads none of the last one's places and words", async () => {
  const words = recentWords('HOME_RECENT_SEARCH')
  const seen = () => [labels(HOME_PLACES), labels(TRADE_PLACES), words.read()].flat().length
  for (const key of [HOME_PLACES, TRADE_PLACES]) pushRecentLocation(key, yanji)
  words.add('沙发')
  await phone.login('xiaomei')
  // What a guest has gathered is the first member's.
  expect(seen()).toBe(3)
  await phone.login('haneul')
  expect(seen()).toBe(0)
})

test('what a member looks for after their login has ended is the newest when they are back', async () => {
  const words = recentWords('HOME_RECENT_SEARCH')
  const look = (list: string[]) => {
    for (const word of list) {
      words.add(word)
      pushRecentLocation(TRADE_PLACES, { fullLabel: word })
    }
  }
  await phone.login('xiaomei')
  look([...'abcdefghijkl'])
  clearAllSessions()
  look(['k', 'm'])
  await phone.login('xiaomei')
  // The guest's m and k go in front of the member's letters, and k's older entry goes. Words are
  // then cut to ten, ending at d, and places to twelve, ending at b.
  expect(words.read().join('')).toBe('mkljihgfed')
  expect(labels(TRADE_PLACES).join('')).toBe('mkljihgfedcb')
})
