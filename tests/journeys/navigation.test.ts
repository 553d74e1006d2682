/*
 * Checks where back, forward and reload lead, by the page's heading and address. The first test
 * moves through the browser's own history, also with addresses that can't be decoded; the second
 * goes back out of a web page shown in a frame.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('system back, a reload and strange addresses always leave a way on', async () => {
  const page = await app.openPhone('#/pages/account/login')
  const heading = page.getByRole('heading', { level: 1 })
  const shown = (title: string) => expect.poll(() => heading.textContent()).toBe(title)
  await shown('登录')

  // A lone % is no valid escape, and decodeURIComponent throws on it; the page has to show all the
  // same.
  await page.goto(`${app.address}#/pages/account/register?returnUrl=%`)
  await shown('注册')
  await page.goBack()
  await shown('登录')
  await page.goForward()
  await shown('注册')

  await page.reload()
  await shown('注册')
  await page.goBack()
  await shown('登录')

  await page.goto(`${app.address}#/nowhere/%E0%A4%A`)
  await page.getByText('没有找到这个页面').waitFor()
  await page.getByRole('button', { name: '回到首页' }).last().click()
  await expect.poll(() => page.url()).toContain('#/pages/home/index')
})

test('the way back is one step long, however far a member went inside a web page', async () => {
  const page = await app.openPhone('#/pages/home/detail/detail?id=1101')
  // Answers for the shop without the network. Its link leads to the same body again, so it can be
  // followed twice.
  await page
    .context()
    .route('https://shop.example/**', (route) =>
      route.fulfill({ contentType: 'text/html', body: '<a href="/next">next</a>' }),
    )
  const item = '#/pages/home/detail/detail?id=1102'
  const shop = `#/pages/common/webview/webview?url=${encodeURIComponent('https://shop.example/')}`
  await page.goto(app.address + item)
  await page.goto(app.address + shop)
  const link = page.frameLocator('iframe').getByRole('link')
  await link.click()
  await link.click()

  // Following a link in a frame adds to the tab's history, so a plain step back could end inside
  // the frame; one tap has to reach the item.
  await page.getByRole('button', { name: '返回' }).tap()
  await expect.poll(() => page.url()).toContain(item)
  await page.goBack()
  await page.getByRole('heading', { name: /城市 SUV/ }).waitFor()
})
