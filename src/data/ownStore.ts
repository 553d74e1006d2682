import { RECENT_PLACES, RECENT_WORDS } from '~/common/lastMember'
import { readStored, removeStored, writeStored } from '~/platform/store'
import { asRecord, parseJson, parseJsonArray, type LooseRecord } from './values'
import { currentViewer } from './viewer'

/*
 * What the phone keeps for one member and shows to no other. It is read under every name that the
 * member has had, and moves to the first with the next change.
 */

/** Values that may lie under several keys; the first is the one to write. */
export const keptUnder = (keysOf: () => string[]) => ({
  read: (): unknown[] => keysOf().map((key) => parseJson(readStored(key))),
  write(value: unknown) {
    const [own = '', ...older] = keysOf()
    if (writeStored(own, value)) removeStored(...older)
  },
  clear: () => removeStored(...keysOf()),
})

function viewerKeys(name: string): string[] {
  const { suffixes } = currentViewer()
  return suffixes.length ? suffixes.map((suffix) => name + suffix) : [name]
}

export interface OwnListOptions {
  /** What a guest has gathered goes to the first member who logs in, and to nobody else. */
  fromGuest?: boolean
}

/** A list of the viewer's own, the newest entries first. */
export function ownList(name: string, { fromGuest = false }: OwnListOptions = {}) {
  const store = keptUnder(() => viewerKeys(name))
  // Each change moves all to the first name: what lies under another was written later, during a login.
  const readKept = () => store.read().reverse().flatMap(parseJsonArray)

  function takeFromGuest() {
    const left = parseJsonArray(readStored(name))
    if (!left.length || viewerKeys(name)[0] === name) return
    store.write([...left, ...readKept()])
    removeStored(name)
  }

  return {
    read(): unknown[] {
      if (fromGuest) takeFromGuest()
      return readKept()
    },
    write: (list: readonly unknown[]) => store.write(list),
    clear: store.clear,
  }
}

/** For whoever has just logged in: the next login or a logout removes what still lies there for nobody. */
export function takeGuestLists() {
  for (const name of [...RECENT_PLACES, ...RECENT_WORDS]) ownList(name, { fromGuest: true }).read()
}

/** A record of the viewer's own; a field under a newer name holds over one under an older. */
export function ownRecord(name: string) {
  const store = keptUnder(() => viewerKeys(name))
  return {
    read: (): LooseRecord => Object.assign({}, ...store.read().map(asRecord).reverse()),
    write: (record: LooseRecord) => store.write(record),
  }
}
