import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { Declaration, Rule } from 'postcss'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { localService } from './service/middleware.ts'

const sources = fileURLToPath(new URL('src', import.meta.url))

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

/** The widgets' own dark colours, and all that they derive from ours, hold wherever our dark class is. */
const widgetThemes = {
  postcssPlugin: 'widget-themes',
  Rule(rule: Rule) {
    if (rule.selector === ':root,:host') rule.selector = ':root, .theme-dark'
    else if (rule.selector === '.van-theme-dark') rule.selector = '.theme-dark'
  },
}

const fontInStyle = /url\("?data:font\/woff2;[^,]*base64,([^)"]+)"?\)[^;}]*/g

/**
 * Takes the widgets' icon font out of their styles: only a page that draws an icon loads it. Its
 * second source, on somebody else's server, goes.
 */
const separateFonts: Plugin = {
  name: 'separate-fonts',
  generateBundle(_options, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(fontInStyle, (_url, font: string) => {
        const source = Buffer.from(font, 'base64')
        const reference = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
        return `url(${basename(this.getFileName(reference))}) format("woff2")`
      })
    }
  },
}

export default defineConfig({
  plugins: [vue(), localService(), separateFonts],
  resolve: { alias: { '~': sources } },
  css: { postcss: { plugins: [designPixels, widgetThemes] } },
  server: { host: '127.0.0.1' },
  build: { target: 'es2022', reportCompressedSize: true },
  test: {
    include: ['src/**/*.test.ts', 'service/**/*.test.ts', 'tests/unit/**/*.test.ts'],
    environment: 'node',
    isolate: false,
    setupFiles: 'tests/support/fresh.ts',
    // A busy machine makes no test fail: what hangs is ended by whoever started it.
    testTimeout: 60_000,
  },
})
