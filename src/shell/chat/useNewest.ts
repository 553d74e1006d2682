import { ref, watch, type Ref } from 'vue'
import type { ChatMessage } from './calls'

/** Further up than this, somebody is reading: new messages don't pull them down. */
const NEAR = 60

/**
 * The list is turned upside down for the browser, so that it stands at its end by itself: 0 is the
 * newest message, older ones lie below zero.
 */
export function useNewest(
  scroller: Readonly<Ref<HTMLElement | null>>,
  messages: Ref<readonly ChatMessage[]>,
) {
  const unseen = ref(0)
  const isNear = () => (scroller.value?.scrollTop ?? 0) > -NEAR

  watch(messages, (now, before) => {
    if (!isNear()) unseen.value += now.slice(before.length).filter(({ mine }) => !mine).length
  })

  return {
    unseen,
    onScroll() {
      if (isNear()) unseen.value = 0
    },
    showNewest() {
      scroller.value?.scrollTo({ top: 0 })
    },
  }
}
