/*
 * Checks how pinned posts are recognised, by title or by number and kind, and how they are merged
 * into a list. `entry` puts the kind into `sourceType` and `identity`, while `section` stays
 * 'latest', so the kind has to be read from the former.
 */
import { expect, it } from 'vitest'
import { isPinned, withPinned } from './pinned'

const entry = (section: string, id: number, title = `${section} ${id}`) => ({
  id,
  title,
  section: 'latest',
  sourceType: section,
  identity: section,
  postType: 'normal',
})
const food = entry('life', 24)
/**
 * This title lacks the ☞ that the pinned one begins with, so a match shows that the sign is
 * ignored.
 */
const tennis = entry('meeting', 8, '延吉青少年网球俱乐部招募新成员')
const guitar = entry('meeting', 7)

it.each([
  ['by its number', guitar, true],
  ['by its title, whatever its number', { ...tennis, id: 99, sourceType: 'life' }, true],
  ['not by the number of another kind', entry('life', 7), false],
  ['by its number alone where nothing tells the kind', { ...entry('', 7), section: '' }, true],
  ['not by the number of a business', entry('', 24), false],
])('knows a pinned post %s', (_, post, known) => {
  expect(isPinned(post)).toBe(known)
})

it.each([
  ['all missing', 'life 1', 'life 24,meeting 8,meeting 7,life 1'],
  ['one there', 'life 1,life 24', 'meeting 8,meeting 7,life 1,life 24'],
  ['all there', 'meeting 7,life 24,meeting 8', 'meeting 7,life 24,meeting 8'],
  ['the numbers of other kinds', 'life 7,life 8', 'life 24,meeting 8,meeting 7,life 7,life 8'],
])('puts pinned posts first, unless the list has them: %s', (_, list, merged) => {
  // Lets a table row be plain text: 'life 24' becomes `entry('life', 24)`.
  const read = (names: string) =>
    names.split(',').map((name) => entry(name.split(' ')[0]!, Number(name.split(' ')[1])))
  const names = withPinned(read(list), [food, tennis, guitar]).map(
    ({ sourceType, id }) => `${sourceType} ${id}`,
  )
  expect(names.join()).toBe(merged)
})
