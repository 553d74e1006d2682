// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { ignoreSecondTaps } from './secondTap'

const heard: string[] = []
const rows = () => [...document.body.children] as HTMLElement[]
/** Rows of 44 points, one below the other. */
const rowAt = (y: number) => rows()[Math.floor(y / 44)] ?? document.body

/**
 * The tests' own clock in milliseconds, moved on by hand.
 */
let now = 0
/** Answers whether the click may do what clicks do there. */
function click(element: Element, y: number, detail: number): boolean {
  const where = { clientX: 100, clientY: y }
  const event = new MouseEvent('click', { bubbles: true, cancelable: true, ...where, detail })
  // An event's own timeStamp is read-only, so it is defined over. The answer is false once
  // preventDefault was called.
  return element.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now }))
}
function tap(y: number, { after = 150, detail = 1 } = {}) {
  now += after
  const row = rowAt(y)
  // A browser clicks on a label's field within the same tap, so this second click carries the same
  // time.
  if (click(row, y, detail) && row.id === 'label') click(rows()[1]!, y, detail)
}

beforeAll(() => {
  document.elementFromPoint = (_x, y) => rowAt(y)
  ignoreSecondTaps()
})
beforeEach(() => {
  // More than DOUBLE_TAP_MS, as the one listener remembers the last tap across tests.
  now += 1000
  heard.length = 0
  document.body.innerHTML = ['a', 'b', 'c'].map((id) => `<button id="${id}"></button>`).join('')
  for (const row of rows()) row.addEventListener('click', () => heard.push(row.id))
})

test('who taps twice or thrice removes one row', () => {
  for (const row of rows()) row.addEventListener('click', () => row.remove())
  // The first tap removes a, and b moves under the finger. Each swallowed tap renews the time, so
  // the fourth is ignored too, 450 ms after the first.
  for (const y of [20, 24, 18, 22]) tap(y)
  expect(heard).toEqual(['a'])
  tap(20, { after: 400 })
  expect(heard).toEqual(['a', 'b'])
  tap(20, { detail: 0 })
  expect(heard).toEqual(['a', 'b', 'c'])
})

test('a row that has moved away spares the one that came instead, and follows the finger', () => {
  const [first] = rows()
  first!.addEventListener('click', () => document.body.append(first!), { once: true })
  tap(20)
  tap(22)
  // The row now lies third (110 / 44 gives index 2), and the same control as last time passes.
  tap(110)
  expect(heard).toEqual(['a', 'a'])
})

test('quick taps on one row and on its neighbours all count', () => {
  // From 40 to 48 is near and soon, but a still lies at 40, so b counts.
  for (const y of [40, 40, 48, 40, 100]) tap(y)
  expect(heard).toEqual(['a', 'a', 'b', 'a', 'c'])
})

test('each tap on a label reaches its field', () => {
  document.body.insertAdjacentHTML('afterbegin', '<label id="label"></label>')
  tap(20)
  // Had the field's click been remembered instead of the label's, this tap would be swallowed.
  tap(20)
  expect(heard).toEqual(['a', 'a'])
})
