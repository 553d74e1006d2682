/*
 * Checks the store over three kinds of storage: the browser's own, one that is refused, and one
 * that is full. Values must come back with their types in each case that stores them.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { browserStorage, createStore } from './store'

afterEach(() => vi.unstubAllGlobals())

test('values keep their types, records come back as copies', () => {
  const store = createStore(browserStorage())
  const record = { list: [1, 'a'], empty: null }
  // The text "12" and the number 12 must stay apart, and text that looks like JSON must stay text.
  for (const value of ['12', '{"a":1}', '', 12, 0, false, ['x'], record]) {
    store.set('value', value)
    expect(store.get('value')).toStrictEqual(value)
  }
  expect(store.get('value')).not.toBe(record)
  store.remove('value')
  expect(store.get('value')).toBeUndefined()
})

test('a browser that refuses storage gets one that lasts until the reload', () => {
  vi.stubGlobal('window', {
    // Throws on mere access, before any method is called.
    get localStorage() {
      throw new DOMException('denied', 'SecurityError')
    },
  })
  const store = createStore(browserStorage())
  store.set('key', 'kept')
  expect(store.get('key')).toBe('kept')
})

test('what a full storage does not take lasts until the reload', () => {
  const kept = new Map([['kelmo:token', '"old"']])
  let isFull = true
  const store = createStore({
    getItem: (key) => kept.get(key) ?? null,
    removeItem: (key) => void kept.delete(key),
    setItem(key, text) {
      if (isFull) throw new DOMException('full', 'QuotaExceededError')
      kept.set(key, text)
    },
  })
  store.set('token', 'new')
  // The failed write also removes the old token, hence size 0: the new one is held in memory
  // alone.
  expect([store.get('token'), kept.size]).toEqual(['new', 0])
  isFull = false
  store.set('token', 'newest')
  // Once there is room, the value is in the storage again, as JSON with its quotes.
  expect([store.get('token'), kept.get('kelmo:token')]).toEqual(['newest', '"newest"'])
  store.remove('token')
  expect(store.get('token')).toBeUndefined()
})
