import { afterAll, beforeAll, vi } from 'vitest'
import { loadLanguage } from '~/texts/languages'
import { createTestPlatform } from './platform'

beforeAll(() => Promise.all([loadLanguage('zh-Hans'), loadLanguage('ko')]))

/**
 * Test files share a process and its page: each begins with a phone of its own, and leaves the clock
 * and what it has stubbed as they were, and the page empty.
 */
beforeAll(() => void createTestPlatform())
afterAll(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  globalThis.document?.body.replaceChildren()
})
