/*
 * Holds the readers of loose values to their edge cases: empty text, null, absent values and texts
 * that only look like numbers, flags or lists.
 */
import { describe, expect, it } from 'vitest'
import {
  firstPresent,
  firstSet,
  firstText,
  listFromText,
  numberOrDefault,
  parseAmount,
  parseDateList,
  parseListField,
  toBool,
  toNumber,
  whenPresent,
} from './values'

describe('numbers', () => {
  it.each([
    [' 12.5 ', undefined, 12.5],
    ['1e3', undefined, 1000],
    ['', 5, 0],
    [null, 5, 0],
    [undefined, 5, 5],
    ['1,280', 5, 5],
    ['0x10', 5, 5],
    ['price', '7', 0],
    [{}, NaN, NaN],
  ])('reads %o with fallback %o', (value, fallback, number) => {
    // `toBe` takes NaN as equal to NaN, which the last row needs. The fallback "7" is a text and
    // is ignored, so "price" gives 0. `Number` would read "0x10" as 16, but only decimals are let
    // through.
    expect(toNumber(value, fallback)).toBe(number)
  })

  it('tells an absent count from 0', () => {
    expect(['', ' ', undefined, 'many'].map((value) => numberOrDefault(value, NaN))).toEqual(
      Array(4).fill(NaN),
    )
    expect(numberOrDefault('0', NaN)).toBe(0)
  })

  it('reads amounts as they are written', () => {
    expect(parseAmount('¥1,280.50')).toBe(1280.5)
    expect(parseAmount('面议', 3)).toBe(3)
  })
})

it.each([
  [true, true],
  [2, true],
  ['2', false],
  [' YES ', true],
  ['false', false],
  [-1, false],
  [null, false],
])('reads the flag %o', (value, flag) => {
  expect(toBool(value)).toBe(flag)
})

it('asks three different questions for the first of several fields', () => {
  const values = [undefined, null, '', ' ', 0, 'tea']
  expect(whenPresent(...values)).toBe(null)
  expect(firstPresent(null, '', 0, 'tea')).toBe(0)
  expect(firstSet(null, '', 0, 'tea')).toBe('tea')
  // The blank text is passed over, but 0 becomes "0", which is set text.
  expect(firstText(...values)).toBe('0')
  expect([firstPresent(), firstSet(0), firstText(' ')]).toEqual(['', '', ''])
})

it('reads lists from lists, JSON texts and texts with commas', () => {
  expect(parseListField('["kimchi","","tofu"]')).toEqual(['kimchi', 'tofu'])
  expect(parseListField('kimchi, ,tofu')).toEqual(['kimchi', 'tofu'])
  expect(parseListField('{"a":1}')).toEqual(['{"a":1}'])
  expect(listFromText(['a', '', null, 'b'])).toEqual(['a', 'b'])
})

it.each([
  ['2026-05-01 10:00,2026-05-01,2026-05-02'],
  ['["2026-05-01T08:00","2026-05-02"]'],
  [{ date_list: ['2026-05-01', 1770000000, '2026-05-02'] }],
])('finds the dates in %o', (value) => {
  // Entries are cut to ten characters, so "2026-05-01 10:00" and "2026-05-01" become one date.
  // 1770000000 has ten digits but no hyphens and drops out.
  expect(parseDateList(value)).toEqual(['2026-05-01', '2026-05-02'])
})
