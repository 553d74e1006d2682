import type { KeyValueStore } from '~/platform/store'

/** Stands before every name: the app's own are as general as "key" and "token". */
export const storePrefix = 'kelmo:'

type TextStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>

function memoryStorage(): TextStorage {
  const entries = new Map<string, string>()
  return {
    getItem: (key) => entries.get(key) ?? null,
    setItem: (key, text) => void entries.set(key, text),
    removeItem: (key) => void entries.delete(key),
  }
}

/** Browsers that refuse storage throw already when it is named. */
export function browserStorage(): TextStorage {
  try {
    return window.localStorage ?? memoryStorage()
  } catch {
    return memoryStorage()
  }
}

export function createStore(storage: TextStorage): KeyValueStore {
  /** What the full storage didn't take, for as long as the app runs. */
  const unsaved = new Map<string, string>()

  function remove(key: string) {
    unsaved.delete(key)
    storage.removeItem(storePrefix + key)
  }

  return {
    get(key) {
      const text = unsaved.get(key) ?? storage.getItem(storePrefix + key)
      return text === null ? undefined : (JSON.parse(text) as unknown)
    },
    set(key, value) {
      if (value === undefined) return remove(key)
      const text = JSON.stringify(value)
      try {
        storage.setItem(storePrefix + key, text)
        unsaved.delete(key)
      } catch {
        // The old value must not come back with the next start.
        remove(key)
        unsaved.set(key, text)
      }
    },
    remove,
  }
}
