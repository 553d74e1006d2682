import { readStored, writeStored } from '~/platform/store'
import { asRecord, hasOwnKey } from './values'

/** Names that the phone remembers, each with the time of its entry. */
export function keptMarks(storageKey: string) {
  const read = () => asRecord(readStored(storageKey))
  return {
    has: (name: string): boolean => hasOwnKey(read(), name),
    set(name: string, on: boolean) {
      const marks = { ...read() }
      if (on) marks[name] = Date.now()
      else delete marks[name]
      writeStored(storageKey, marks)
    },
  }
}
