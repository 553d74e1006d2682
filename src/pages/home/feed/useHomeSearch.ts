import { computed, reactive, ref } from 'vue'
import { onPageUnload } from '~/platform/page'

const PAUSE_MS = 260

/** The box filters the cards at once; the feed is asked anew when the typing pauses. */
export function useHomeSearch(onApply: () => void) {
  const text = ref('')
  const keyword = computed(() => text.value.trim())
  const applied = ref('')
  let timer: ReturnType<typeof setTimeout> | undefined

  function apply(force = false) {
    clearTimeout(timer)
    if (!force && keyword.value === applied.value) return
    applied.value = keyword.value
    onApply()
  }

  /** Without asking the feed. */
  function empty() {
    clearTimeout(timer)
    text.value = applied.value = ''
  }
  onPageUnload(() => clearTimeout(timer))

  return reactive({
    text,
    keyword,
    /** The feed hasn't been asked for this yet. */
    isWaiting: computed(() => keyword.value !== applied.value),
    type(typed: string) {
      text.value = typed
      clearTimeout(timer)
      timer = setTimeout(apply, PAUSE_MS)
    },
    submit(word: string) {
      text.value = word
      apply(true)
    },
    empty,
    clear() {
      const wasUsed = keyword.value !== '' || applied.value !== ''
      empty()
      if (wasUsed) onApply()
    },
  })
}
