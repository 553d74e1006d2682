/*
 * Pins down price entry by examples, key by key and for a whole text.
 */
import { expect, test } from 'vitest'
import { normalizePriceDraft, usePriceDraft } from './usePriceDraft'

// A key that would break the format is ignored: the second point, the third decimal, the tenth
// digit.
test.each([
  ['0 0', '0'],
  ['0 0 5', '5'],
  ['.', '0.'],
  ['1 . . 5', '1.5'],
  ['1 . 2 3 4', '1.23'],
  ['9 9 9 9 9 9 9 9 9 9', '999999999'],
  ['delete', ''],
  ['1 2 delete .', '1.'],
])('the keys %s write "%s"', (keys, draft) => {
  const { priceDraft, handlePriceKey } = usePriceDraft()
  for (const key of keys.split(' ')) handlePriceKey(key)
  expect(priceDraft.value).toBe(draft)
})

// Digits behind any later point join the decimals.
test.each([
  ['', ''],
  ['¥', ''],
  ['.5', '0.5'],
  ['007.10', '7.10'],
  ['12.', '12'],
  ['000', '0'],
  ['1.2.3', '1.23'],
  ['1,280.999', '1280.99'],
])('"%s" is the amount "%s"', (text, amount) => {
  expect(normalizePriceDraft(text)).toBe(amount)
})
