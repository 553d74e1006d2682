import { reactive } from 'vue'

/** Short texts over the pages. The two don't touch each other: a toast outlives the loading before it. */
export const notices = reactive<{
  toast: { text: string; success: boolean } | null
  loading: { text: string; blocking: boolean } | null
}>({ toast: null, loading: null })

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
