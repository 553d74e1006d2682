import { computed, ref } from 'vue'
import { useLatest, type LoadState } from '~/common/loader'
import { asRecord, failureText } from '~/common/records'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { t } from '~/texts/translate'

/**
 * The one thing that a page is about, named by a field of its address. It is asked for at every show;
 * a failure is said and keeps what was there.
 */
export function useListingDetail<Detail>(
  idName: 'items_id' | 'post_id',
  fetch: (id: number) => Promise<Detail>,
) {
  const id = ref(0)
  const { data, state, error, load } = useLatest(fetch)

  async function reload() {
    if (!id.value) return
    await load(id.value)
    if (state.value !== 'error' || !data.value) return
    toast(failureText(error.value, 'message') || t('common.failed'))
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
