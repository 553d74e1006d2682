import { chromium, type BrowserContextOptions, type Page } from 'playwright-core'
import { preview } from 'vite'
import { afterAll } from 'vitest'
import type { NextAnswer } from '../../service/switches'

const phone: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'zh-CN',
}

/** On the login page, which then leads to where it was asked for. */
export async function logIn(page: Page, username: string) {
  await page.getByLabel('账号', { exact: true }).fill(username)
  await page.getByLabel('密码', { exact: true }).fill('kelmo123')
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

/** Types a word as phones do: their keyboards leave the last one open until its blank. */
export async function compose(page: Page, text: string) {
  const keyboard = await page.context().newCDPSession(page)
  const end = text.length
  await keyboard.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
}

/**
 * The built app in a browser, over a local service of its own: one for each test file. An exception
 * in any page fails the file.
 */
export async function serveApp() {
  const server = await preview({ preview: { port: 0 }, logLevel: 'warn' })
  const address = server.resolvedUrls?.local[0] ?? ''
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH,
    // Nobody taps faster on what has only just come: the app takes that for a double tap.
    slowMo: 360,
  })
  const failures: Error[] = []

  afterAll(async () => {
    await browser.close()
    await server.close()
    if (failures.length) throw new AggregateError(failures, 'Exceptions in the app')
  })

  /** A phone of its own, with nothing stored yet. */
  async function openPhone(path = '', options: BrowserContextOptions = {}) {
    const context = await browser.newContext({ ...phone, ...options })
    const page = await context.newPage()
    page.on('pageerror', (error) => failures.push(error))
    // What a component throws is caught and logged under this mark.
    page.on('console', (line) => {
      if (line.type() === 'error' && line.text().startsWith('[vue]')) {
        failures.push(new Error(line.text()))
      }
    })
    await page.goto(address + path)
    return page
  }

  return {
    address,
    openPhone,
    /** The phone of a member who has come to a page by way of the login. */
    async openAs(username: string, path: string) {
      const page = await openPhone(`#/pages/account/login?returnUrl=${encodeURIComponent(path)}`)
      await logIn(page, username)
      return page
    },
    /** Changes the service's next answers. */
    async next(next: NextAnswer) {
      await fetch(`${address}test/next`, { method: 'POST', body: JSON.stringify(next) })
    },
  }
}
