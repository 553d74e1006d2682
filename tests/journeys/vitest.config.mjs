import { defineConfig } from 'vitest/config'
import { chromiumPath } from '../../scripts/chromium.mjs'

export default defineConfig({
  test: {
    include: ['tests/journeys/**/*.test.ts'],
    env: { CHROMIUM_PATH: chromiumPath() ?? '' },
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
})
