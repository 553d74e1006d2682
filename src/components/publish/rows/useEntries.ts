import { ref, shallowReactive, shallowRef, type Ref } from 'vue'
import { toast } from '~/platform/feedback'

export interface EntryRules<Entry> {
  /** A new one; `count` others are there already. */
  start(count: number): Entry
  /** What keeps it from being saved; empty for nothing. */
  wrong(draft: Entry): string
  /** Puts the list in order after one was saved. */
  arrange?(list: readonly Entry[], saved: Entry): readonly Entry[]
}

export interface EntryTexts {
  add: string
  edit: string
  remove: string
  empty: string
  /** Heads the sheet. */
  adding: string
  editing: string
  save: string
  /** Where a new one is saved in other words. */
  saveNew?: string
  /** Empties the sheet; what it was filled with stays. */
  reset?: string
}

/** Tables, menus, products: each is written on a copy, and counts when it is saved. */
export function useEntries<Entry extends object>(
  model: Ref<readonly Entry[]>,
  { start, wrong, arrange = (list) => list }: EntryRules<Entry>,
) {
  const isOpen = ref(false)
  const edited = shallowRef<Entry>()
  const newDraft = (entry = start(model.value.length)): Entry => shallowReactive({ ...entry })
  const draft = shallowRef(newDraft())

  /** Without an entry, the draft begins afresh: saved, it is a new one. */
  function fill(entry?: Entry) {
    edited.value = entry
    draft.value = newDraft(entry)
  }

  function open(entry?: Entry) {
    fill(entry)
    isOpen.value = true
  }

  function save() {
    const text = wrong(draft.value)
    if (text) return toast(text)
    const saved = { ...draft.value }
    const isNew = !edited.value
    const list = model.value.map((entry) => (entry === edited.value ? saved : entry))
    model.value = arrange(isNew ? [...list, saved] : list, saved)
    isOpen.value = false
  }

  const remove = (entry: Entry) => {
    model.value = model.value.filter((each) => each !== entry)
  }

  return { isOpen, edited, draft, open, reset: () => fill(), save, remove }
}
