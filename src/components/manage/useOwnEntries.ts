import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { hasMemberSession } from '~/common/memberSession'
import { asRecord, failureText } from '~/common/records'
import { events } from '~/config/signals'
import { toast } from '~/platform/feedback'
import { onEvent, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

/**
 * What the member offers and what has been agreed, for a page where they look after it: asked for at
 * every show, or at the first one and whenever `isStale` says so. A failure keeps what was there and
 * is said, unless the reload was a quiet one.
 */
export function useOwnEntries<Entries>(
  fetch: () => Promise<Entries>,
  { isStale = () => true }: { isStale?: () => boolean } = {},
) {
  const page = usePage()
  const { data, state, error, load } = useLatest(fetch)
  const isGuest = ref(false)

  async function reload({ quiet = false } = {}): Promise<Entries | undefined> {
    isGuest.value = !hasMemberSession()
    if (isGuest.value) {
      if (!quiet) toast(t('mine.mallLoginRequired'))
      return undefined
    }
    const answer = await load()
    // The backend can end a session while it is asked.
    isGuest.value = !hasMemberSession()
    if (!answer && state.value === 'error' && !quiet) {
      // An ended session has a message about buying.
      const isEnded = asRecord(error.value).isAuthRequired
      const text = isEnded ? t('mine.mallLoginRequired') : failureText(error.value, 'message')
      toast(text || t('common.failed'))
    }
    return answer
  }
  const renew = () => reload({ quiet: true })
  onPageShow(() => {
    if (isStale() || isGuest.value || state.value === 'idle') void reload()
  })

  // An edit can be saved after its member has come back.
  onEvent(events.myContentChanged, () => {
    if (page.onTop && isStale()) void renew()
  })

  return {
    data,
    /** For `ScrollList` and `ListState`. */
    state: computed(() => (isGuest.value ? 'done' : state.value)),
    /** Instead of the text for an empty list. */
    guestText: computed(() => (isGuest.value ? t('mine.mallLoginRequired') : '')),
    reload,
    /** The same without a word, such as after a refusal. */
    renew,
    /** After a change: an answer that is under way doesn't know of it yet. */
    async changed() {
      if (state.value === 'loading') await renew()
    },
  }
}
