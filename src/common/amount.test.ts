/*
 * Pins how amounts are written, from raw input through parsing to the finished text. Cards round
 * to one decimal of ten thousand, exact amounts keep up to six.
 */
import { expect, test } from 'vitest'
import { formatExactAmount, formatWanAmount, mallAmountText, type WanAmountOptions } from './amount'
import { yuanToFen } from './payment/orders'

// Defaults fill in only for undefined, so an empty currency stays empty. Negative amounts never
// reach the ten thousand mark and are written in full.
test.each<[value: unknown, options: WanAmountOptions | undefined, text: string]>([
  [9999, undefined, '9,999元'],
  [10_000, undefined, '1.0万'],
  [15_000, { currency: '¥' }, '1.5万'],
  ['1,280.00', undefined, '1,280元'],
  ['８，５００', undefined, '8,500元'],
  [0.12345, undefined, '0.123元'],
  ['abc', undefined, '0元'],
  [-20_000, undefined, '-20,000元'],
  [88, { currency: '¥' }, '¥88'],
  [88, { currency: '' }, '88'],
  [25_000, { wanUnit: '만' }, '2.5만'],
])('the amount %j with %j reads %s', (value, options, text) => {
  expect(formatWanAmount(value, options)).toBe(text)
})

test.each([
  [12_680, '1.268万'],
  [10_000, '1.0万'],
  [120_000, '12.0万'],
  ['12,345.67', '1.234567万'],
  [9999.5, '9,999.5元'],
])('the exact amount of %j reads %s', (value, text) => {
  expect(formatExactAmount(value)).toBe(text)
})

// Text and payment must agree on the cent: 12,680.005 rounds up to 12,680.01, which is 1,268,001
// fen.
test.each([
  [1.115, '¥ 1.12', 112],
  [12_680.005, '1.268001万', 1_268_001],
])('%j of the shop reads %s, and that is paid', (amount, text, fen) => {
  expect([mallAmountText(amount), yuanToFen(amount)]).toEqual([text, fen])
})
