import { computed, ref, type Ref } from 'vue'
import { useLatest, type LoadState } from '~/common/loader'
import { asRecord, failureText } from '~/common/records'
import { unlessGone } from '~/common/v1Api'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { t } from '~/texts/translate'

/** What a form needs of the page on which it stands. */
export interface ListingPage<Detail> {
  detail: Readonly<Ref<Detail | undefined>>
  pageUrl: () => string
  reload: () => Promise<unknown>
}

interface Listing {
  title: string
  itemsId?: number
  postId?: number
}

/**
 * The one thing that a page is about, named by a field of its address. It is asked for at every show;
 * a failure is said and keeps what was there.
 */
export function useListingDetail<Detail extends Listing>(
  idName: 'items_id' | 'post_id',
  fetch: (id: number) => Promise<Detail>,
) {
  const id = ref(0)
  const { data, state, error, load } = useLatest(async (asked: number) => {
    const detail = await fetch(asked)
    unlessGone(detail, detail.title, detail.itemsId, detail.postId)
    // Some answers leave their number out: nothing could be booked or saved under 0.
    return detail.itemsId === 0 ? { ...detail, itemsId: asked } : detail
  })

  let newest: Promise<Detail | undefined> | undefined

  /** Resolves with what stands now; with nothing when that can't be told. */
  async function reload(): Promise<Detail | undefined> {
    if (!id.value) return undefined
    const asked = (newest = load(id.value))
    const answer = await asked
    // Whoever comes back to the page meanwhile asks again.
    if (asked !== newest) return newest
    if (state.value === 'error' && data.value) {
      toast(failureText(error.value, 'message') || t('common.failed'))
    }
    return answer
  }
  onPageLoad((query) => {
    id.value = Number(query[idName]) || 0
  })
  onPageShow(() => void reload())

  return {
    id,
    detail: data,
    /** For `DetailState`: "error" says that nobody has answered, "done" that there is no such thing. */
    state: computed<LoadState>(() => {
      if (!id.value) return 'done'
      return asRecord(error.value).isApiError ? 'done' : state.value
    }),
    reload,
  }
}
