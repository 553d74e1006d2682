import vue from '@vitejs/plugin-vue'
import type { Declaration } from 'postcss'
import { defineConfig } from 'vitest/config'
import { localService } from './service/middleware.ts'

const pixels = /("[^"]*"|'[^']*'|url\([^)]*\))|(\d*\.?\d+)px\b/gi

/** Sizes are written in pixels of the 375-point design; hairlines and the root's own size stay. */
const designPixels = {
  postcssPlugin: 'design-pixels',
  Declaration(declaration: Declaration) {
    const { parent, value } = declaration
    if (!value.includes('px')) return
    if (parent?.type === 'rule' && 'selector' in parent && parent.selector === 'html') return
    declaration.value = value.replace(pixels, (text, quoted: string | undefined, size: string) =>
      quoted || Number(size) <= 1 ? text : `${Number((Number(size) / 100).toFixed(4))}rem`,
    )
  },
}

export default defineConfig({
  plugins: [vue(), localService()],
  css: { postcss: { plugins: [designPixels] } },
  server: { host: '127.0.0.1' },
  build: { target: 'es2022', reportCompressedSize: true },
  test: {
    include: ['src/**/*.test.ts', 'service/**/*.test.ts', 'tests/unit/**/*.test.ts'],
    environment: 'node',
  },
})
