/*
 * Covers the seller's car list in two ways: tables check the status and price texts by themselves,
 * and page tests run `useOwnCars` on a test platform, once as a member and once as a guest.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { priceText, statusActions } from './ownCarTexts'
import { useOwnCars } from './useOwnCars'

let phone: TestPlatform
beforeEach(() => {
  // A new platform for each test keeps logins, queued answers and seen toasts from leaking into
  // the next.
  phone = createTestPlatform()
})

// The empty status stands for the fallback: it must offer the same as an available car.
test.each([
  ['available', ['reserved 预约中', 'paused 下架', 'completed 交易完成']],
  ['', ['reserved 预约中', 'paused 下架', 'completed 交易完成']],
  ['reserved', ['available 取消预约 first', 'paused 下架', 'completed 交易完成']],
  ['paused', ['available 在售 first', 'reserved 预约中', 'completed 交易完成']],
  ['completed', []],
])('a car that is "%s" can become %j', (status, actions) => {
  // Folds each action into one line, so that status, wording, order and the "first" mark are
  // compared together.
  const told = statusActions(status).map(
    (action) => `${action.status} ${action.text}${action.isFirst ? ' first' : ''}`,
  )
  expect(told).toEqual(actions)
})

test.each([
  [9999, '¥ 9999.00'],
  [10_000, '¥ 1.0万'],
  [NaN, '¥ 0.00'],
])('a price of %d reads %s', (price, text) => expect(priceText(price)).toBe(text))

test('a car changes its state, and goes only after a yes', async () => {
  await phone.login('haneul')
  const { state } = openTestPage(useOwnCars)
  await vi.waitFor(() => expect(state.cars.value).not.toEqual([]))
  const [car] = state.cars.value
  await state.changeStatus(car!, 'reserved')
  expect(state.cars.value[0]).toMatchObject({ tradeStatus: 'reserved', tradeStatusLabel: '预约中' })
  // The reload shows that the change reached the service and wasn't made in the page's list alone.
  await state.reload()
  expect(state.cars.value[0]).toMatchObject({ tradeStatus: 'reserved' })

  // No answer is queued for the question, which counts as a no, so the car stays.
  await state.remove(car!)
  expect(state.cars.value).toHaveLength(1)
  phone.answers.confirm.push(true)
  await state.remove(car!)
  expect(state.cars.value).toEqual([])
  await state.reload()
  expect(state.cars.value).toEqual([])
})

test('a guest reads that the page is for members', () => {
  // Nobody has logged in here: the page must end as "done" with a hint, not go on loading.
  const { state } = openTestPage(useOwnCars)
  expect(phone.seen).toEqual(['toast 请先登录商城后再使用'])
  expect([state.state.value, state.guestText.value]).toEqual(['done', '请先登录商城后再使用'])
})
