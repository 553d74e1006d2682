import type { Signal } from './bus'
import { platform } from './current'

/** Synchronous storage. Values keep their types: a text stays a text, a record comes back as a copy. */
export interface KeyValueStore {
  get(key: string): unknown
  set(key: string, value: unknown): void
  remove(key: string): void
}

/** The stored value, or undefined when there is none or the store can't be read. */
export function readStored(key: string): unknown {
  try {
    return platform().store.get(key)
  } catch {
    return undefined
  }
}

/** The stored value as text; empty for none. */
export const readStoredText = (key: string): string => String(readStored(key) || '')

/** Whether the value was stored: a full or refused store must not stop the app. */
export function writeStored(key: string, value: unknown): boolean {
  try {
    platform().store.set(key, value)
    return true
  } catch {
    return false
  }
}

export function removeStored(...keys: string[]) {
  for (const key of keys) {
    try {
      platform().store.remove(key)
    } catch {
      // What can't be removed stays: nothing here can mend it.
    }
  }
}

// What one page leaves for another: the notes of `config/signals`

export const leaveNote = <Value>({ name }: Signal<Value>, value: NoInfer<Value>): boolean =>
  writeStored(name, value)

export const readNote = <Value>({ name, read }: Signal<Value>): Value | undefined =>
  read(readStored(name))

/** Reads a note once. */
export function takeNote<Value>(note: Signal<Value>): Value | undefined {
  const value = readStored(note.name)
  if (value) removeStored(note.name)
  return note.read(value)
}
