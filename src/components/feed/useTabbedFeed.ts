import { reactive, shallowReactive, shallowRef, type ShallowUnwrapRef } from 'vue'
import { usePagedList, type PagedList, type PagedListOptions } from '~/common/pagedList'
import { usePage } from '~/platform/page'

/** A list that grows on its own, as `usePagedList` describes it. */
export type FeedTab<Name, Item> = ShallowUnwrapRef<PagedList<Item>> & {
  readonly name: Name
  /** Another one after every reset: a list that has it as its key starts anew at the top. */
  readonly id: number
}

type ListOptions<Item, Query> = PagedListOptions<Item, Query>

/** The options of `usePagedList`, where `query` and `load` are told the tab first. */
export interface TabbedFeedOptions<Name, Item, Query> extends Omit<
  ListOptions<Item, Query>,
  'query' | 'load'
> {
  first: Name
  /** Which tabs load anew each time they open: all, or those without items. Else each stays as it was. */
  renews?: 'all' | 'empty'
  query?(name: Name): Query
  load(
    name: Name,
    ...asked: Parameters<ListOptions<Item, Query>['load']>
  ): ReturnType<ListOptions<Item, Query>['load']>
}

/** A page of tabs, each of them a list that keeps its items and its place while another is shown. */
export function useTabbedFeed<Name, Item, Query = void>({
  first,
  renews,
  query,
  load,
  ...listOptions
}: TabbedFeedOptions<Name, Item, Query>) {
  type Tab = FeedTab<Name, Item>
  const page = usePage()
  let lastId = 0

  function createTab(name: Name): Tab {
    const list = usePagedList<Item, Query>(
      {
        ...listOptions,
        query: query && (() => query(name)),
        load: (...asked) => load(name, ...asked),
      },
      page,
    )
    return reactive({ name, id: ++lastId, ...list }) as Tab
  }

  /** Those that the member has been to. */
  const tabs = shallowReactive(new Map<Name, Tab>())
  const current = shallowRef(createTab(first))

  function open(name: Name) {
    const tab = tabs.get(name) ?? createTab(name)
    tabs.set(name, tab)
    current.value = tab
    const isEmpty = !tab.items.length
    if (isEmpty ? renews && tab.state === 'done' : renews === 'all') void tab.renew()
    else if (isEmpty) void tab.loadMore()
  }

  function drop(name: Name) {
    // Its answers come too late from now on.
    tabs.get(name)?.reset()
    tabs.delete(name)
  }

  return {
    tabs,
    current,
    open,
    loadMore: () => current.value.loadMore(),
    /**
     * Starts these tabs over without a sign; those that nobody has opened load when they open. A
     * load that is under way gives way.
     */
    async refresh(...names: Name[]) {
      const wanted = names.length ? names : [current.value.name]
      await Promise.all(wanted.map((name) => tabs.get(name)?.refresh()))
    },
    /** Loads the current tab anew, as far down as it was read. */
    renew: () => current.value.renew(),
    /** The current tab starts anew. */
    reset() {
      drop(current.value.name)
      open(current.value.name)
    },
    /** All tabs start anew: the open one at once, the others when they open. */
    resetAll(name = current.value.name) {
      for (const each of [...tabs.keys()]) drop(each)
      open(name)
    },
    /** Changes or removes items in all tabs. */
    change(edit: (items: readonly Item[]) => readonly Item[]) {
      for (const tab of tabs.values()) tab.change(edit)
    },
    /** Runs the filter once more over all tabs, as after a block. */
    refilter() {
      for (const tab of tabs.values()) tab.refilter()
    },
  }
}

export type TabbedFeed<Name, Item> = ReturnType<typeof useTabbedFeed<Name, Item>>
