import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { Declaration } from 'postcss'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { languages } from './scripts/languages.ts'
import { localService } from './service/middleware.ts'

const sources = fileURLToPath(new URL('src', import.meta.url))

const pixels = /("[^"]*"|'[^']*'|url\([^)]*\))|(-?\d*\.?\d+)px\b/gi
const letters = /^(font-size|line-height|--text-.+|--.+-(font-size|line-height))$/
const edges = /^(min-)?(width|height)$/

function designSize(property: string, size: number): string {
  const share = (of: number) => Number((size / of).toFixed(4))
  if (letters.test(property)) return `${share(16)}rem`
  // As large as a fingertip.
  const isTarget = edges.test(property) && size >= 40 && size <= 52
  if (Math.abs(size) <= 1 || isTarget) return `${size}px`
  return `${size < 0 ? 'max' : 'min'}(${size}px, ${share(3.75)}vw)`
}

/**
 * Sizes are written in pixels of the 375-point design. On narrower windows pictures and gaps shrink,
 * never what is read or tapped; letters follow the browser's own size.
 */
const designPixels = {
  postcssPlugin: 'design-pixels',
  Declaration(declaration: Declaration) {
    const { prop, value } = declaration
    if (!value.includes('px') || value.includes('vw')) return
    declaration.value = value.replace(pixels, (text, quoted: string | undefined, size: string) =>
      quoted ? text : designSize(prop, Number(size)),
    )
  },
}

const fontInStyle = /url\("?data:font\/woff2;[^,]*base64,([^)"]+)"?\)[^;}]*/g
const foreignAddress = /(?:url\(|@import)\s*["']?(?:https?:)?\/\/[^"')]*/i

/**
 * Takes the widgets' icon font out of their styles: only a page that draws an icon loads it. Its
 * second source, on somebody else's server, goes. The build stops where a style still asks such a
 * server: phones would tell it who opens the app.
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
      const foreign = foreignAddress.exec(file.source)
      if (foreign) this.error(`${file.fileName} asks a foreign server: ${foreign[0]}`)
    }
  },
}

/**
 * Nearly all of the entry runs at once. Browsers that know this mark compile it while it arrives, not
 * piece by piece when the first screen waits for it.
 */
const compileEntryAtOnce: Plugin = {
  name: 'compile-entry-at-once',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_options, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk' || !file.isEntry) continue
        file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
}

export default defineConfig(({ mode }) => ({
  // Tests know no settings: they would write to the backend of whoever runs them.
  envDir: mode === 'test' ? false : undefined,
  plugins: [vue(), languages(), localService(), separateFonts, compileEntryAtOnce],
  resolve: { alias: { '~': sources } },
  css: { postcss: { plugins: [designPixels] } },
  server: { host: '127.0.0.1' },
  build: {
    // The oldest phones.
    target: ['chrome92', 'ios15.5'],
    reportCompressedSize: true,
    license: { fileName: 'licenses.md' },
    // Whoever starts the app for the first time needn't read how long the plugins took.
    rolldownOptions: { checks: { pluginTimings: false } },
  },
  test: {
    include: ['src/**/*.test.ts', 'service/**/*.test.ts'],
    environment: 'node',
    isolate: false,
    setupFiles: 'tests/support/fresh.ts',
    // Its modules bring their styles, which Node can't load by itself.
    server: { deps: { inline: ['vant'] } },
    // A busy machine makes no test fail: what hangs is ended by whoever started it.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
}))
