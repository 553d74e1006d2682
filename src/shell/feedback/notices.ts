import { reactive } from 'vue'

/** Short texts over the pages. The two don't touch each other: a toast outlives the loading before it. */
export const notices = reactive<{
  toast: { text: string; success: boolean } | null
  loading: { text: string; blocking: boolean } | null
  holdsTaps: boolean
}>({ toast: null, loading: null, holdsTaps: false })

let timer: ReturnType<typeof setTimeout> | undefined

export function showToast(text: string, success: boolean, ms: number) {
  clearTimeout(timer)
  notices.toast = text ? { text, success } : null
  timer = setTimeout(hideToast, ms)
}

export function hideToast() {
  clearTimeout(timer)
  notices.toast = null
}

/** No one reads what has just come and taps there in so short a time. */
const HOLD_MS = 350
let holding: ReturnType<typeof setTimeout> | undefined
/** Whether something has come since a page began to slide away. */
let hasCome = false

export function holdTaps() {
  clearTimeout(holding)
  notices.holdsTaps = true
  hasCome = true
  holding = setTimeout(() => (notices.holdsTaps = false), HOLD_MS)
}

export function onPageLeaves() {
  hasCome = false
}

/** It lay above what has come meanwhile: that can be read only now. */
export function onPageGone() {
  if (hasCome) holdTaps()
}
