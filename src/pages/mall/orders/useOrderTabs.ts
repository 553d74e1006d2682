import { computed, shallowReactive } from 'vue'
import { useTurns } from '~/common/loader'
import { failureText } from '~/common/records'
import { useTabbedFeed } from '~/components/feed/useTabbedFeed'
import { useTabPage } from '~/components/feed/useTabPage'
import { badgeText } from '~/data/messages/summary'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { hasMoreRows, type OrderTab, type RowsPage } from './orderTabs'

export interface OrderTabsOptions<Row> {
  tabs: readonly OrderTab[]
  /** Where the texts of the tabs stand. */
  texts: string
  /** The value of the tab to open first; without a match that is the first. */
  first?: string
  fetch(value: string, page: number): Promise<RowsPage<Row>>
  /** Empty or 0 for a row without any number. */
  keyOf(row: Row): string | number
  /** How much waits in a tab, as the member's summary says. */
  counted(tab: string): number | undefined
  /** After every first page. */
  loaded?(rows: readonly Row[]): void
}

/** Rows without any number are told apart by themselves, or only one of them would stay. */
function keyed<Row extends object>(numberOf: (row: Row) => string | number) {
  const others = new WeakMap<Row, string>()
  let last = 0
  return (row: Row): string | number => {
    const known = numberOf(row) || others.get(row)
    if (known) return known
    const key = `row ${++last}`
    others.set(row, key)
    return key
  }
}

/** Orders or goods by their state, one list a tab. */
export function useOrderTabs<Row extends object>(options: OrderTabsOptions<Row>) {
  const { tabs, texts, first, fetch, counted, loaded } = options
  const keyOf = keyed(options.keyOf)
  /** What the lists themselves have said. */
  const counts = shallowReactive(new Map<string, number>())
  /** A late answer says nothing of its tab any more. */
  const turns = new Map(tabs.map(({ key }) => [key, useTurns()]))

  async function fetchTab(name: string, page: number) {
    const isNewest = page === 1 ? turns.get(name)!.next() : undefined
    const answer = await fetch(tabs.find(({ key }) => key === name)!.value, page)
    if (isNewest?.()) counts.set(name, answer.count ?? answer.list.length)
    return answer
  }
  function forget(name: string) {
    turns.get(name)?.cancel()
    counts.delete(name)
  }

  const feed = useTabbedFeed<string, Row>({
    first: (tabs.find(({ value }) => value === first) ?? tabs[0]!).key,
    keyOf,
    renews: 'all',
    async load(name, page) {
      const answer = await fetchTab(name, page)
      if (page === 1) loaded?.(answer.list)
      return { list: answer.list, hasmore: hasMoreRows(answer, page) }
    },
    onError: (failure) => toast(failureText(failure, 'message') || t('mall.orders.listLoadFailed')),
  })

  const page = useTabPage({ feed, names: () => tabs.map(({ key }) => key) })

  function countOf(name: string): string {
    const count = name === 'all' ? 0 : counted(name) || counts.get(name) || 0
    return count > 0 ? badgeText(count) : ''
  }

  return {
    feed,
    page,
    keyOf,
    open: feed.open,
    /** The shown tab as it is now, as far down as it was read. */
    async reload() {
      const { name } = feed.current.value
      if (feed.tabs.has(name)) await feed.renew()
      else feed.open(name)
    },
    /** Something has changed: what the other lists had said may not hold any more. */
    forgetOthers() {
      for (const { key } of tabs) if (key !== feed.current.value.name) forget(key)
    },
    /** Every list starts anew, the shown one with the next `reload`. */
    clear() {
      for (const tab of feed.tabs.values()) tab.reset()
      feed.tabs.clear()
      for (const { key } of tabs) forget(key)
    },
    /** Has each list say how much waits in it, where nobody else does; once. */
    async countAll() {
      const unknown = tabs.filter(({ key }) => key !== 'all' && !counts.has(key))
      await Promise.allSettled(
        unknown.map(({ key }) => {
          counts.set(key, 0)
          return fetchTab(key, 1)
        }),
      )
    },
    choices: computed(() =>
      tabs.map(({ key }) => ({ key, name: t(`${texts}.${key}`), count: countOf(key) })),
    ),
  }
}

export type OrderTabs<Row extends object> = ReturnType<typeof useOrderTabs<Row>>
