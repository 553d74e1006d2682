/*
 * Checks how names are shown: account names that look like numbers or generated ids are masked,
 * chosen nicknames stay whole unless they are mobile numbers, and the author of a post never
 * appears with a number. Some inputs go through several functions, since friends see the last four
 * digits where others see three.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import {
  buildAuthorDisplay,
  friendDisplayName,
  maskAccountLikeName,
  maskIdentifier,
  maskMobileForFriend,
  memberDisplayName,
  pickUniUid,
} from './names'

// `void` keeps the hook from returning the platform, as vitest takes a function returned here for
// a cleanup.
beforeEach(() => void createTestPlatform())

it.each([
  ['13800001234', '138*****234'],
  ['+86 138 0000 1234', '+86138*****234'],
  ['138****1234', '138****1234'],
  ['wx_8a7f3c', 'wx***3c'],
  ['qmUser', 'qm***er'],
  ['u12345', 'u1***45'],
  ['alice', 'alice'],
  ['a1', 'a1'],
  [' 김하늘 1 ', '김하늘 1'],
])('masks the account name %o', (name, shown) => {
  expect(maskAccountLikeName(name)).toBe(shown)
})

// Up to three characters keep one at each end, though a single one isn't repeated; from four on,
// two stay at each end.
it.each([
  ['소', '소***'],
  ['소라', '소***라'],
  ['abcdef', 'ab***ef'],
])('masks %o whatever it is', (text, masked) => {
  expect(maskIdentifier(text)).toBe(masked)
})

it('prefers a nickname to an account name, and shows it as it is', () => {
  expect(memberDisplayName({ nickname: '小梅', member_name: '13800001234' })).toBe('小梅')
  expect(memberDisplayName({ nickname: ' ', member_name: '13800001234' })).toBe('138*****234')
  expect(memberDisplayName(null)).toBe('会员')
  expect(memberDisplayName({}, '')).toBe('')
})

it('never shows a number as the author of a post', () => {
  const { authorName, avatarInitial } = buildAuthorDisplay({ nickname: '13800001234' })
  expect([authorName, avatarInitial]).toEqual(['会员', '会'])
})

it('lets friends recognise a number', () => {
  expect(maskMobileForFriend('138 0000 1234')).toBe('138****1234')
  expect(friendDisplayName({ nickname: '13800001234' })).toBe('138****1234')
})

// Prefix, hyphens, blanks and invisible direction marks all drop out first: each spelling is read
// as 01012345678.
it.each(['010-1234-5678', '+82 10 1234 5678', '821012345678', '\u202d010 1234 5678\u202c'])(
  'masks the Korean number %o like a Chinese one',
  (nickname) => {
    expect(memberDisplayName({ nickname })).toBe('010*****678')
    expect(memberDisplayName({ member_name: nickname })).toBe('010*****678')
    expect(friendDisplayName({ nickname })).toBe('010****5678')
    expect(buildAuthorDisplay({ nickname }).authorName).toBe('会员')
  },
)

// Each begins like a number, but a Korean mobile number needs ten or eleven digits and nothing
// else.
it.each(['0104', '01 민지', '82년생'])('takes the nickname %o for no number', (nickname) => {
  expect([memberDisplayName({ nickname }), friendDisplayName({ nickname })]).toEqual([
    nickname,
    nickname,
  ])
})

// The shop's id wins because store_info is searched before member_info. A 0 counts as an id that
// was found.
it('finds the chat user in the record or in those within it', () => {
  expect(pickUniUid({ store_info: { uni_uid: 'u-1' }, member_info: { uid: 'u-2' } })).toBe('u-1')
  expect(pickUniUid({ user_id: 0 })).toBe('0')
})
