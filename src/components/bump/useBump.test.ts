import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { fetchMyUsedCars, type MyUsedCarItem } from '~/data/myListings'
import { bumpCar } from './kinds'
import { bumpWait, formatBumpWait, withBump, type Bumpable } from './rule'
import { useBump } from './useBump'

let phone: TestPlatform
beforeEach(() => {
  vi.useRealTimers()
  phone = createTestPlatform()
})

const NOW = 1_800_000_000
const never: Bumpable = { sortTime: 0, lastBumpTime: 0, nextBumpTime: 0, bumpIntervalSeconds: 0 }

test.each<[times: Partial<Bumpable>, seconds: number]>([
  [{}, 0],
  [{ lastBumpTime: NOW - 10_000 }, 4400],
  [{ sortTime: NOW - 50, updatedAt: NOW }, 14_350],
  [{ updatedAt: NOW - 50, bumpIntervalSeconds: 60 }, 10],
  [{ lastBumpTime: NOW, nextBumpTime: NOW - 1 }, 0],
])('an entry with %j waits %i seconds', (times, seconds) => {
  vi.useFakeTimers({ now: NOW * 1000 + 999 })
  expect(bumpWait({ ...never, ...times })).toBe(seconds)
})

test.each([
  [1, '1分钟'],
  [61, '2分钟'],
  [3540, '59分钟'],
  [3541, '1小时'],
  [3600, '1小时'],
  [3601, '2小时'],
])('%i seconds read %s', (seconds, text) => {
  expect(formatBumpWait(seconds)).toBe(text)
})

test('an answer without times counts from now, by the interval of the entry', () => {
  vi.useFakeTimers({ now: NOW * 1000 })
  const names = ['bump_time', 'sort_time']
  expect(bumpWait(withBump({ ...never, bumpIntervalSeconds: 90 }, {}, names))).toBe(90)
  const told = { sort_time: NOW - 5, bump_time: NOW - 7, next_bump_time: NOW + 8 }
  const bumped = withBump(never, told, names)
  expect(bumped).toMatchObject({ sortTime: NOW - 7, lastBumpTime: NOW - 7 })
  expect(bumpWait(bumped)).toBe(8)
})

test('a car moves up once, and the home feed hears of it', async () => {
  await phone.login('haneul')
  await ensureApiKey()
  const [car] = (await fetchMyUsedCars()).list
  const other = { ...car!, itemsId: 1, itemsCommonid: 1, tradeStatus: 'completed' }
  const list = ref<MyUsedCarItem[]>([other, car!])
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 * 60 * 60 * 1000 })
  const renew = vi.fn()
  const { state } = openTestPage(() =>
    useBump(list, bumpCar, { pageUrl: () => '/pages/usedCar/manage', renew }),
  )

  await Promise.all([state.bump(list.value[1]!), state.bump(list.value[1]!)])
  expect(phone.seen).toEqual(['toast 成功'])
  expect(list.value.map(({ itemsId }) => itemsId)).toEqual([car!.itemsId, 1])
  expect(phone.stored.get('HOME_FEED_NEEDS_REFRESH')).toBeGreaterThan(0)

  await state.bump(list.value[0]!)
  await state.bump(other)
  expect(phone.seen.slice(1)).toEqual(['toast 4小时后可以再次擦亮', 'toast 已下架'])

  // The backend knows of a bump that this page has never seen.
  expect(renew).not.toHaveBeenCalled()
  await state.bump(car!)
  expect(phone.seen.at(-1)).toMatch(/^toast/)
  expect(renew).toHaveBeenCalledOnce()
})
