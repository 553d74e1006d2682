/*
 * Shows a document from the server inside the app's web view page and looks at what the browser
 * made of it: the text colour in both themes, and the markup that is left. The second test swaps
 * the server's next answer for its own HTML, which then takes the same way through the app.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()
const privacy = `${app.address}v1/document/privacy?format=html`
/**
 * Encoding keeps the document's own ?format=html inside the url parameter.
 */
const path = (url: string) => `#/pages/common/webview/webview?url=${encodeURIComponent(url)}&title=`

test('the privacy policy follows the theme', async () => {
  const page = await app.openPhone(path(privacy))
  const text = page.locator('.rich-text > div')
  const color = () => text.evaluate((element) => getComputedStyle(element).color)
  await expect.poll(color).toBe('rgb(31, 41, 51)')
  expect(await page.getByRole('heading', { level: 1 }).first().textContent()).toContain('隐私')

  // The value carries its own quotes because it is stored as JSON. A page gets no storage event
  // for its own writes, so the reload is what lets it read the new theme.
  await page.evaluate(() => localStorage.setItem('kelmo:APP_DARK_MODE', '"dark"'))
  await page.reload()
  await expect.poll(color).toBe('rgb(232, 234, 237)')
})

/**
 * The expected half is written as innerHTML gives it back, so the parser's additions count too:
 * the table gains a tbody that the input lacks.
 */
const hostile: readonly [dirty: string, clean: string][] = [
  ['<p class="page" id="app" data-x="1" onclick="hit()">a</p>', '<p>a</p>'],
  ['<img src="none" onerror="hit()" width="10">', '<img src="none" width="10">'],
  ['<img src="data:image/svg+xml,<svg/>">', '<img>'],
  ['<svg><a href="javascript:hit()">b</a></svg><iframe srcdoc="<b onclick=hit()>"></iframe>', ''],
  ['<style>*{display:none}</style><form action="/x"><input name="key">c</form>', 'c'],
  ['<a href=" java&#10;script:hit()">d</a>', '<a>d</a>'],
  ['<math><mtext><table><mglyph><style><img src onerror=hit()></style></table></math>', ''],
  [
    '<p style="position:fixed;inset:0;color:red;background:url(//x.example)">e</p>',
    '<p style="color:red">e</p>',
  ],
  [
    '<a href="https://x.example/">f</a>',
    '<a href="https://x.example/" target="_blank" rel="noopener noreferrer">f</a>',
  ],
  [
    '<table><tr><td colspan="2" onload="hit()">g</td></tr></table>',
    '<table><tbody><tr><td colspan="2">g</td></tr></tbody></table>',
  ],
]

test('HTML from outside keeps its text and loses everything that acts', async () => {
  // Each sample gets a div of its own, so one that is emptied entirely still holds its place and
  // the results line up with the list by index.
  const html = hostile.map(([dirty]) => `<div>${dirty}</div>`).join('')
  await app.next({ action: 'document/privacy', text: JSON.stringify({ data: { content: html } }) })
  const page = await app.openPhone(path(privacy))
  const cells = page.locator('.rich-text > div > div')
  await expect.poll(() => cells.count()).toBe(hostile.length)
  const shown = await cells.evaluateAll((all) => all.map((each) => each.innerHTML))
  expect(shown).toEqual(hostile.map(([, clean]) => clean))
})
