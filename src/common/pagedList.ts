import { ref, shallowRef, type Ref } from 'vue'
import { usePage } from '~/platform/page'
import { useTurns, type LoadState } from './loader'

export interface PagedListOptions<Item, Query = void> {
  /**
   * What narrows the list. Asked for at its first page and kept for the others: a word that is being
   * typed belongs to the next list.
   */
  query?(): Query
  /**
   * Asks for one page; the first is 1. Only `hasmore` true promises another. `size` is what a full
   * page of the backend holds, where this one is put together from several.
   */
  load(
    page: number,
    query: Query,
  ): Promise<{ list: readonly Item[]; hasmore?: unknown; size?: number }>
  /** Pages overlap when something new has come in: an item that is there already is left out. */
  keyOf(item: Item): unknown
  /** Leaves out what the member doesn't want to see. */
  filter?(items: Item[]): Item[]
  /** Where the member should hear of a failure. */
  onError?(failure: unknown): void
}

type Edit<Item> = (items: readonly Item[]) => readonly Item[]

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
  /**
   * Starts over at the first page. What is there stays until the answer comes, and also if none does
   * where the same was asked for.
   */
  refresh(): Promise<void>
  /**
   * A refresh for members who come back: as many pages as they had read load anew, and replace the old
   * ones together, so that they still stand where they were. Of a longer list the first five load.
   */
  renew(): Promise<void>
  /** An empty list again, as after a change of filter: answers under way are dropped. */
  reset(): void
  /** Changes, adds or removes items, also those of an answer that is under way. */
  change(edit: Edit<Item>): void
  /** Runs the filter once more, as after a block. */
  refilter(): void
}

/** They are asked for at once: more would hold up the page that the member opens next. */
const MOST_RENEWED = 5

/** Shorter pages count as much: a last one of a few rows, sent for ever, would end only after many calls. */
const FULL_PAGE = 10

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
  /** How much the last page held. */
  let pageSize = 1
  /** The keys of all that came, also of what the filter leaves out. */
  const told = new Set<unknown>()
  /** How many rows came, and how many of them only repeated others since the last new thing. */
  let came = 0
  let repeated = 0
  /** How many were removed since: as many others have moved up to pages that were there already. */
  let removed = 0
  /** What an answer under way may not know of. */
  let edits: Edit<Item>[] = []
  let wantsMore = false

  const wanted = (list: readonly Item[]) => (filter ? filter([...list]) : list)

  /** The first item of each key, in their order. */
  const distinct = (list: readonly Item[]) => {
    const byKey = new Map<unknown, Item>()
    for (const item of list) if (!byKey.has(keyOf(item))) byKey.set(keyOf(item), item)
    return [...byKey.values()]
  }

  function edited(list: readonly Item[], edit: Edit<Item>) {
    const result = edit(list)
    removed += Math.max(0, list.length - result.length)
    return result
  }

  function startOver() {
    nextPage = 1
    hasMore = true
  }

  /** Asks for several pages at once. Answers them up to the first that promises no other. */
  async function read(first: number, count: number, words: Query) {
    const answers = Array.from({ length: count }, (_, index) => load(first + index, words))
    // The list may have become shorter, and a page below its end may fail.
    for (const answer of answers) answer.catch(() => undefined)
    const pages = []
    for (const answer of answers) {
      const page = await answer
      pages.push(page)
      if (page.hasmore !== true) break
    }
    return pages
  }

  async function ask(count = 1) {
    const isNewest = turns.next()
    const isFirst = refreshing.value || nextPage === 1
    const quietly = refreshing.value && items.value.length > 0
    if (!quietly) state.value = 'loading'
    // The page that was under way comes too late now.
    else if (state.value === 'loading') state.value = 'idle'
    const words = (isFirst ? query?.() : asked) as Query
    const isOther = isFirst && JSON.stringify(words) !== JSON.stringify(asked)
    const gaps = removed
    const number = isFirst ? 1 : Math.max(1, nextPage - Math.ceil(gaps / pageSize))
    edits = []
    try {
      const pages = await read(number, quietly && !isOther ? count : 1, words)
      if (!isNewest()) return
      const fresh = wanted(
        edits.reduce(
          edited,
          pages.flatMap(({ list }) => list),
        ),
      )
      // Nobody knows whether the page was read before that or after.
      if (removed > gaps) return await ask(count)
      removed = 0
      const known = isFirst ? [] : items.value
      if (isFirst) {
        told.clear()
        came = repeated = 0
      }
      for (const { list } of pages) {
        const keys = list.map(keyOf)
        if (keys.length) {
          const rows = Math.max(FULL_PAGE, keys.length)
          came += rows
          repeated = keys.every((key) => told.has(key)) ? repeated + rows : 0
        }
        for (const key of keys) told.add(key)
      }
      const last = pages.at(-1)!
      // Pages come once more where much is new above, or where the first one was larger than the others.
      // Again and again, they would never end.
      hasMore = last.hasmore === true && repeated <= came / 2
      items.value = distinct([...known, ...fresh])
      error.value = undefined
      asked = words
      nextPage = number + pages.length
      pageSize = last.size || last.list.length || pageSize
      // After a page without any items the list waits until the member asks.
      state.value = hasMore && last.list.length ? 'idle' : 'done'
    } catch (failure) {
      if (!isNewest()) return
      error.value = failure
      // What was asked for before doesn't belong below the new word.
      if (isOther) items.value = []
      if (!quietly || !items.value.length) {
        state.value = 'error'
        if (isFirst) startOver()
      }
      onError?.(failure)
    }
    refreshing.value = false
    if (wantsMore && state.value !== 'error') void loadMore()
    wantsMore = false
  }

  async function loadMore() {
    // The end was reached while the list loads anew: it won't be told again.
    if (refreshing.value) wantsMore = state.value !== 'loading'
    else if (state.value !== 'loading' && hasMore) await ask()
  }

  async function askAnew(count: number) {
    refreshing.value = true
    await ask(count)
  }

  return {
    items,
    state,
    error,
    refreshing,
    loadMore,

    refresh: () => askAnew(1),
    renew: () => askAnew(Math.min(Math.max(1, nextPage - 1), MOST_RENEWED)),

    reset() {
      turns.cancel()
      startOver()
      items.value = []
      state.value = 'idle'
      error.value = undefined
      refreshing.value = false
      wantsMore = false
    },

    change(edit) {
      edits.push(edit)
      items.value = edited(items.value, edit)
    },

    refilter() {
      const left = wanted(items.value)
      if (left.length < items.value.length) items.value = left
    },
  }
}
