import { ref, type Ref } from 'vue'
import { useTurns, type LoadState } from './loader'

export interface PagedListOptions<Item> {
  /** Asks for one page; the first is 1. Only `hasmore` true promises another. */
  load(page: number): Promise<{ list: readonly Item[]; hasmore?: unknown }>
  /** Pages overlap when something new has come in: an item that is there already is left out. */
  keyOf(item: Item): unknown
  /** Where the member should hear of a failure. */
  onError?(failure: unknown): void
}

/**
 * The paginator of every list. `state` tells its end: "idle" when more can come, "loading", "done",
 * or "error", after which `loadMore` tries the same page again.
 */
export function usePagedList<Item>({ load, keyOf, onError }: PagedListOptions<Item>) {
  const turns = useTurns()
  const items = ref([]) as Ref<Item[]>
  const state = ref<LoadState>('idle')
  const error = ref<unknown>()
  const refreshing = ref(false)
  let nextPage = 1

  /** The list with the new items; `grew` is false for a page that only repeats what was there. */
  function merge(known: readonly Item[], fresh: readonly Item[]) {
    const byKey = new Map<unknown, Item>()
    for (const item of [...known, ...fresh]) {
      if (!byKey.has(keyOf(item))) byKey.set(keyOf(item), item)
    }
    return { merged: [...byKey.values()], grew: !fresh.length || byKey.size > known.length }
  }

  async function ask(page: number, quietly: boolean) {
    const isNewest = turns.next()
    if (!quietly) state.value = 'loading'
    try {
      const answer = await load(page)
      if (!isNewest()) return
      const { merged, grew } = merge(page === 1 ? [] : items.value, answer.list)
      items.value = merged
      error.value = undefined
      nextPage = page + 1
      state.value = answer.hasmore === true && grew ? 'idle' : 'done'
    } catch (failure) {
      if (!isNewest()) return
      error.value = failure
      if (!quietly) state.value = 'error'
      onError?.(failure)
    }
    refreshing.value = false
  }

  /** The first page, or the next one. Does nothing while a page is under way and after the last. */
  async function loadMore() {
    if (refreshing.value || state.value === 'loading' || state.value === 'done') return
    await ask(nextPage, false)
  }

  /** Starts over at the first page. What is there stays until the answer comes, or if none does. */
  async function refresh() {
    const quietly = items.value.length > 0
    // The page that was under way comes too late now.
    if (quietly && state.value === 'loading') state.value = 'idle'
    refreshing.value = true
    await ask(1, quietly)
  }

  /** An empty list again, as after a change of filter: answers under way are dropped. */
  function reset() {
    turns.cancel()
    items.value = []
    state.value = 'idle'
    error.value = undefined
    refreshing.value = false
    nextPage = 1
  }

  return { items, state, error, refreshing, loadMore, refresh, reset }
}
