import { defineConfig } from 'vitest/config'
import { chromiumPath } from '../../scripts/chromium.mjs'

export default defineConfig({
  test: {
    include: ['tests/journeys/**/*.test.ts'],
    env: { CHROMIUM_PATH: chromiumPath() ?? '' },
    // Each file has a browser of its own; on a busy machine everything takes its time.
    maxWorkers: 4,
    testTimeout: 180_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 30_000 } },
  },
})
