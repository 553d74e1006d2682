import { reactive, ref } from 'vue'
import { usePagedList } from '~/common/pagedList'
import { failureText } from '~/common/records'
import { toast } from '~/platform/feedback'
import { onPageShow } from '~/platform/page'
import { t } from '~/texts/translate'

interface ListingsOptions<Row, Filters extends object> {
  load(
    page: number,
    query: Filters & { keyword: string },
  ): Promise<{ list: readonly Row[]; hasmore?: unknown }>
  keyOf: (row: Row) => string | number
  /** What narrows the list beside its word; after a change, `search` of the slot `filters`. */
  filters?(): Filters
  /** Asks anew whenever the page shows; otherwise only as long as there is nothing to see. */
  eachShow?: boolean
}

/** The public list of a kind, with its word and its pages. Drawn by `ListingsPage`. */
export function useListings<Row, Filters extends object = object>({
  load,
  keyOf,
  filters,
  eachShow = false,
}: ListingsOptions<Row, Filters>) {
  const keyword = ref('')
  const { items, state, loadMore, refresh, renew } = usePagedList({
    load,
    keyOf,
    query: () => ({ ...(filters?.() as Filters), keyword: keyword.value.trim() }),
    // An empty list says it itself, and so does the foot of a growing one.
    onError(failure) {
      if (items.value.length && state.value !== 'error') {
        toast(failureText(failure, 'message') || t('common.failed'))
      }
    },
  })

  onPageShow(() => {
    if (eachShow || !items.value.length) void renew()
  })

  return reactive({
    keyword,
    keyOf,
    items,
    state,
    loadMore,
    refresh,
    /** Typing alone searches for nothing. */
    type(text: string) {
      keyword.value = text
    },
    async search(text: string) {
      keyword.value = text
      await refresh()
    },
  })
}

export type Listings<Row> = Pick<
  ReturnType<typeof useListings<Row>>,
  'keyword' | 'keyOf' | 'type' | 'state' | 'loadMore' | 'refresh' | 'search'
> & { items: readonly Row[] }
