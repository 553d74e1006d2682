import { shallowReactive, shallowRef } from 'vue'
import type { LoadState } from '~/common/loader'

export interface FeedPage<Card> {
  cards: Card[]
  hasMore: boolean
}

export interface FeedTab<Name, Card> {
  readonly name: Name
  /** Another one after every reset: a list that has it as its key starts anew at the top. */
  readonly id: number
  cards: Card[]
  /** For the list's foot; nothing when a later page has failed. */
  state: LoadState | undefined
  /** Asked for next. */
  page: number
  hasMore: boolean
  busy: boolean
}

export interface TabbedFeedOptions<Name, Card> {
  first: Name
  fetchPage(name: Name, page: number): Promise<FeedPage<Card>>
  keyOf(card: Card): string
  /** Leaves out what the viewer doesn't want to see. */
  filter(cards: Card[]): Card[]
}

/** A page of tabs, each of them a list that grows on its own. */
export function useTabbedFeed<Name, Card>(options: TabbedFeedOptions<Name, Card>) {
  type Tab = FeedTab<Name, Card>
  const { first, fetchPage, keyOf, filter } = options
  let lastId = 0

  const createTab = (name: Name): Tab =>
    shallowReactive<Tab>({
      name,
      id: ++lastId,
      cards: [],
      state: 'idle',
      page: 1,
      hasMore: true,
      busy: false,
    })

  /** Those that the member has been to. */
  const tabs = shallowReactive(new Map<Name, Tab>())
  const current = shallowRef(createTab(first))

  /** The first card of each key, in their order. */
  function distinct(cards: Card[]): Card[] {
    const known = new Set<string>()
    return cards.filter((card) => {
      const key = keyOf(card)
      return !known.has(key) && known.add(key)
    })
  }

  /** Writes to the tab that it began with: after a reset nobody sees it any more. */
  async function load(tab: Tab, again = false) {
    if (tab.busy || !(again || tab.hasMore)) return
    tab.busy = true
    if (!again) tab.state = 'loading'
    try {
      const answer = await fetchPage(tab.name, again ? 1 : tab.page)
      const before = again ? [] : tab.cards
      const fresh = filter(answer.cards)
      const cards = distinct([...before, ...fresh])
      // A page that only repeats what is there would go on for ever.
      const grew = !fresh.length || cards.length > before.length
      tab.cards = cards
      tab.page = again ? 2 : tab.page + 1
      tab.hasMore = answer.hasMore && grew
      // After an empty page the list waits for the member: see `onScroll`.
      tab.state = tab.hasMore && answer.cards.length ? 'idle' : 'done'
    } catch {
      const isEmpty = !tab.cards.length
      if (!again || isEmpty) {
        tab.hasMore = false
        tab.state = isEmpty ? 'error' : undefined
      }
    }
    tab.busy = false
  }

  function open(name: Name) {
    const known = tabs.get(name)
    const tab = known && known.state !== 'error' ? known : createTab(name)
    tabs.set(name, tab)
    current.value = tab
    if (!tab.cards.length) void load(tab)
  }

  return {
    tabs,
    current,
    open,
    loadMore: () => load(current.value),
    /** The first page again. What is there stays until the answer comes, or if none does. */
    refresh: () => load(current.value, true),
    /** The current tab starts anew. */
    reset() {
      tabs.delete(current.value.name)
      open(current.value.name)
    },
    /** All tabs start anew: the open one at once, the others when they open. */
    resetAll(name = current.value.name) {
      tabs.clear()
      open(name)
    },
    /** The backend sent an empty page but promised more: it is asked again when the member scrolls. */
    onScroll() {
      const tab = current.value
      if (tab.state === 'done' && tab.hasMore) tab.state = 'idle'
    },
    /** Changes or removes cards in all tabs. */
    change(edit: (cards: Card[]) => Card[]) {
      for (const tab of tabs.values()) tab.cards = edit(tab.cards)
    },
  }
}
