/*
 * Checks `useLatest` and `createBusyGuard` with calls that the test settles by hand, in whatever
 * order a slow network might. `heldCalls` gives the function to be called and the list of its open
 * calls.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { createBusyGuard, useLatest } from './loader'

beforeEach(() => void createTestPlatform())

/** Calls that answer when the test says so. */
function heldCalls<T>() {
  const calls: { resolve(value: T): void; reject(failure: unknown): void }[] = []
  return {
    calls,
    // The handles lie in the order of the calls, so `calls[1]` belongs to the second load.
    call: () => new Promise<T>((resolve, reject) => calls.push({ resolve, reject })),
  }
}

test('only the newest load fills the data, and its failure leaves what was there', async () => {
  const { calls, call } = heldCalls<string>()
  const { state: item } = openTestPage(() => useLatest(call))

  const first = item.load()
  const second = item.load()
  // The newer call answers first. The older one then resolves with nothing and must not overwrite
  // "new".
  calls[1]?.resolve('new')
  calls[0]?.resolve('old')
  expect([await first, await second, item.data.value]).toEqual([undefined, 'new', 'new'])

  const third = item.load()
  calls[2]?.reject(new Error('offline'))
  await third
  expect([item.data.value, item.state.value]).toEqual(['new', 'error'])
})

test('an answer that comes after the page was closed changes nothing', async () => {
  const { calls, call } = heldCalls<string>()
  const { page, state: item } = openTestPage(() => useLatest(call))
  const load = item.load()
  // This closes the page, after which no answer counts as the newest.
  page.run('unload')
  calls[0]?.resolve('late')
  await load
  expect(item.data.value).toBeUndefined()
})

test('a second tap waits for the first, also when that one fails', async () => {
  const { calls, call } = heldCalls<string>()
  const guard = createBusyGuard()
  const first = guard.run('like 5', call)
  // The key is taken before the first await, so this tap returns at once. If it ran the task, the
  // test would hang here.
  await guard.run('like 5', call)
  void guard.run('like 6', call)
  // One call for each key; the refused tap made none.
  expect(calls).toHaveLength(2)

  // A failure reaches the first caller and still frees its key, while the other key stays busy.
  calls[0]?.reject(new Error('offline'))
  await expect(first).rejects.toThrow('offline')
  expect([guard.isBusy('like 5'), guard.isBusy('like 6')]).toEqual([false, true])
})
