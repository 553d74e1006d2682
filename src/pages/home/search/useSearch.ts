/*
 * Keeps the state of the search page: the keyword from its address, the recent words read at each
 * show, and the submit. The search itself isn't run here: a submitted word is remembered and left
 * as a note, and then the page leaves.
 */
import { ref } from 'vue'
import { decodedText } from '~/common/text'
import { notes } from '~/config/signals'
import { recentWords } from '~/data/recentWords'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { leaveNote } from '~/platform/store'
import { t } from '~/texts/translate'

const words = recentWords('HOME_RECENT_SEARCH')

export function useSearch() {
  const page = usePage()
  const keyword = ref('')
  /** Newest first. */
  const recent = ref<string[]>([])

  onPageLoad((query) => {
    keyword.value = decodedText(query.keyword ?? '').trim()
  })
  onPageShow(() => {
    recent.value = words.read()
  })

  return {
    keyword,
    recent,
    goBack: () => page.leave(),

    async submitKeyword(input: string) {
      // Taps still arrive while a closed page slides away.
      if (page.closed) return
      const word = input.trim()
      if (!word) return toast(t('homeUI.searchEnterKeyword'))
      keyword.value = word
      recent.value = words.add(word)
      // The note has to be written before the page leaves, so that it is there for whoever takes
      // it next.
      leaveNote(notes.itemSearch, word)
      await page.leave()
    },

    clearRecent() {
      words.clear()
      recent.value = []
    },
  }
}
