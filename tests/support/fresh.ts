import { afterAll, beforeAll, vi } from 'vitest'
import { loadLanguage } from '~/texts/languages'

beforeAll(() => Promise.all([loadLanguage('zh-Hans'), loadLanguage('ko')]))

/** Test files share a process: each leaves the clock as it found it. */
afterAll(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})
