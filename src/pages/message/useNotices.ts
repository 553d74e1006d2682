/*
 * Loads the notices of one category, hides what the member has blocked or reported, and marks the
 * rest as read. The page's query sets the category first; each show then checks the login and
 * loads if there is no list yet. Block and report signals filter the list already held, without
 * another request.
 */
import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { noticesPage } from '~/common/routes'
import { decodedText } from '~/common/text'
import { askToBlock, askToReport } from '~/components/cardSafety/questions'
import { events } from '~/config/signals'
import { fetchNotices, type MessageNotice } from '~/data/messages/notices'
import { readCategory } from '~/data/messages/summary'
import { filterBlockedContent } from '~/data/safety/matching'
import { onEvent, onPageLoad, onPageShow } from '~/platform/page'
import { t } from '~/texts/translate'
import { noticeWords } from './words'

/** The newest notices of one category. To look at them is to read them. */
export function useNotices() {
  const category = ref('system')
  const { data, state, load: fetch } = useLatest(fetchNotices)

  // Leaves a missing list missing: an empty one would keep onPageShow from loading.
  function refilter() {
    data.value = data.value && filterBlockedContent(data.value)
  }

  // The way back from the login carries the category, so it has to be read at the time of the
  // call.
  const hasMember = () => ensureLoggedIn(noticesPage({ type: category.value }))

  async function load() {
    // If the fetch brings nothing, stop here: nobody has seen the notices, so they mustn't be
    // marked as read.
    if (!hasMember() || !(await fetch(category.value))) return
    refilter()
    try {
      // The service comes first. Its failure skips the next line, and the marks stay.
      await readCategory(category.value)
      data.value = data.value?.map((notice) => ({ ...notice, unread: false }))
    } catch {
      // They stay unread, and say so.
    }
  }

  onPageLoad((query) => {
    category.value = decodedText(query.type ?? '') || 'system'
  })
  onPageShow(() => {
    if (!hasMember()) return
    // Something may have been blocked on another page meanwhile. A list already there isn't
    // fetched again, but one that failed gets a new try.
    refilter()
    if (!data.value && state.value !== 'loading') void load()
  })
  onEvent(events.authorBlocked, refilter)
  onEvent(events.contentReported, refilter)

  return {
    title: computed(() => t(`messageCenter.categories.${category.value}.title`)),
    notices: computed(() => data.value ?? []),
    state,
    load,
    // The content type makes the action: community_comment becomes community_comment_report.
    report: (notice: MessageNotice) =>
      askToReport(notice, `${notice.contentType}_report`, noticeWords),
    block: (notice: MessageNotice) =>
      askToBlock(notice, `${notice.contentType}_block`, noticeWords),
  }
}
