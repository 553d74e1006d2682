import { afterAll, vi } from 'vitest'
import { shownLocale } from '~/texts/locale'

/** Test files share a process: each leaves the clock and the language as it found them. */
afterAll(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  shownLocale.value = 'zh-Hans'
})
