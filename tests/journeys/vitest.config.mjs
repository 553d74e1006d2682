import { defineConfig } from 'vitest/config'
import { chromiumPath } from '../../scripts/chromium.mjs'

export default defineConfig({
  test: {
    include: ['tests/journeys/**/*.test.ts'],
    env: { CHROMIUM_PATH: chromiumPath() ?? '' },
    // A step that waits in vain says so after half a minute; a busy machine needs longer for all of them.
    testTimeout: 180_000,
    hookTimeout: 30_000,
  },
})
