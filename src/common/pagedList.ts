import { ref, shallowRef, type Ref } from 'vue'
import { usePage } from '~/platform/page'
import { useTurns, type LoadState } from './loader'

export interface PagedListOptions<Item, Query = void> {
  /**
   * What narrows the list. Asked for at its first page and kept for the others: a word that is being
   * typed belongs to the next list.
   */
  query?(): Query
  /** Asks for one page; the first is 1. Only `hasmore` true promises another. */
  load(page: number, query: Query): Promise<{ list: readonly Item[]; hasmore?: unknown }>
  /** Pages overlap when something new has come in: an item that is there already is left out. */
  keyOf(item: Item): unknown
  /** Leaves out what the member doesn't want to see. */
  filter?(items: Item[]): Item[]
  /** Where the member should hear of a failure. */
  onError?(failure: unknown): void
}

export interface PagedList<Item> {
  items: Ref<readonly Item[]>
  /**
   * Tells its end: "idle" when more can come, "loading", "done", or "error", after which `loadMore`
   * tries the same page again.
   */
  state: Ref<LoadState>
  error: Ref<unknown>
  refreshing: Ref<boolean>
  /** The first page, or the next one. Does nothing while a page is under way and after the last. */
  loadMore(): Promise<void>
  /** Starts over at the first page. What is there stays until the answer comes, or if none does. */
  refresh(): Promise<void>
  /** An empty list again, as after a change of filter: answers under way are dropped. */
  reset(): void
  /** Changes or removes items. */
  change(edit: (items: readonly Item[]) => readonly Item[]): void
  /** Runs the filter once more, as after a block. */
  refilter(): void
}

/** The paginator of every list. */
export function usePagedList<Item, Query = void>(
  { query, load, keyOf, filter, onError }: PagedListOptions<Item, Query>,
  page: { readonly closed: boolean } = usePage(),
): PagedList<Item> {
  const turns = useTurns(page)
  const items = shallowRef<readonly Item[]>([])
  const state = ref<LoadState>('idle')
  const error = ref<unknown>()
  const refreshing = ref(false)
  let asked: Query | undefined
  let nextPage = 1
  let hasMore = true

  const wanted = (list: readonly Item[]) => (filter ? filter([...list]) : list)

  /** The first item of each key, in their order. */
  const distinct = (list: readonly Item[]) => {
    const byKey = new Map<unknown, Item>()
    for (const item of list) if (!byKey.has(keyOf(item))) byKey.set(keyOf(item), item)
    return [...byKey.values()]
  }

  async function ask(number: number, quietly: boolean) {
    const isNewest = turns.next()
    if (!quietly) state.value = 'loading'
    const words = (number === 1 ? query?.() : asked) as Query
    try {
      const answer = await load(number, words)
      if (!isNewest()) return
      const known = number === 1 ? [] : items.value
      const fresh = wanted(answer.list)
      const merged = distinct([...known, ...fresh])
      // A page that only repeats what is there would go on for ever.
      hasMore = answer.hasmore === true && (!fresh.length || merged.length > known.length)
      items.value = merged
      error.value = undefined
      asked = words
      nextPage = number + 1
      // After a page without any items the list waits until the member asks.
      state.value = hasMore && answer.list.length ? 'idle' : 'done'
    } catch (failure) {
      if (!isNewest()) return
      error.value = failure
      if (!quietly) state.value = 'error'
      onError?.(failure)
    }
    refreshing.value = false
  }

  return {
    items,
    state,
    error,
    refreshing,

    async loadMore() {
      if (refreshing.value || state.value === 'loading' || !hasMore) return
      await ask(nextPage, false)
    },

    async refresh() {
      const quietly = items.value.length > 0
      // The page that was under way comes too late now.
      if (quietly && state.value === 'loading') state.value = 'idle'
      refreshing.value = true
      await ask(1, quietly)
    },

    reset() {
      turns.cancel()
      items.value = []
      state.value = 'idle'
      error.value = undefined
      refreshing.value = false
      nextPage = 1
      hasMore = true
    },

    change(edit) {
      items.value = edit(items.value)
    },

    refilter() {
      const left = wanted(items.value)
      if (left.length < items.value.length) items.value = left
    },
  }
}
