import { ref } from 'vue'
import { decodedText } from '~/common/text'
import { entryRoute } from '~/config/app'
import { notes } from '~/config/signals'
import { firstText } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { leaveNote, readStored, removeStored, writeStored } from '~/platform/store'
import { t } from '~/texts/translate'

const RECENT_KEYWORDS = 'HOME_RECENT_SEARCH'
const MOST_KEYWORDS = 10
const HOME = `/${entryRoute}`

export function useSearch() {
  /** Taps still arrive while a closed page slides away: they would close the page below it, too. */
  const page = usePage()
  const { router } = platform()
  const keyword = ref('')
  /** Newest first. */
  const recent = ref<string[]>([])

  onPageLoad((query) => {
    keyword.value = decodedText(query.keyword ?? '').trim()
  })

  onPageShow(() => {
    const stored = readStored(RECENT_KEYWORDS)
    recent.value = Array.isArray(stored)
      ? stored.map((each) => firstText(each)).filter(Boolean)
      : []
  })

  function saveRecent(word: string) {
    const others = recent.value.filter((each) => each !== word)
    recent.value = [word, ...others].slice(0, MOST_KEYWORDS)
    writeStored(RECENT_KEYWORDS, recent.value)
  }

  async function goBack() {
    if (page.closed) return
    if (router.pageStack().length > 1) await router.back()
    else await router.switchTab(HOME).catch(() => router.relaunch(HOME))
  }

  return {
    keyword,
    recent,
    goBack,

    async submitKeyword(input: string) {
      if (page.closed) return
      const word = input.trim()
      if (!word) return toast(t('homeUI.searchEnterKeyword'))
      keyword.value = word
      saveRecent(word)
      leaveNote(notes.itemSearch, word)
      await goBack()
    },

    clearRecent() {
      recent.value = []
      removeStored(RECENT_KEYWORDS)
    },
  }
}
