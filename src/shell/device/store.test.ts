import { afterEach, expect, test, vi } from 'vitest'
import { browserStorage, createStore } from './store'

afterEach(() => vi.unstubAllGlobals())

test('values keep their types, records come back as copies', () => {
  const store = createStore(browserStorage())
  const record = { list: [1, 'a'], empty: null }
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
    get localStorage() {
      throw new DOMException('denied', 'SecurityError')
    },
  })
  const store = createStore(browserStorage())
  store.set('key', 'kept')
  expect(store.get('key')).toBe('kept')
})
