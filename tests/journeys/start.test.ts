/*
 * Covers how the app starts: the tab it opens on, the language and theme it takes, and whether it
 * gets going when its texts fail to load or the browser lacks newer functions. Each test opens a
 * phone with empty storage, so no choice reaches the next test. The reloads tell a stored choice
 * from one that was only held in memory.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('the app opens at home and every tab can be reached', async () => {
  const page = await app.openPhone()
  const tab = (name: string) =>
    page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })
  await tab('闲置').waitFor()
  for (const name of ['社区', '商城', '我的']) {
    await tab(name).click()
    await expect.poll(() => tab(name).getAttribute('aria-current')).toBe('page')
  }
  // Messages are for members; who goes back without a login comes home.
  await tab('消息').click()
  await page.getByLabel('密码', { exact: true }).waitFor()
  await page.goBack()
  await expect.poll(() => tab('闲置').getAttribute('aria-current')).toBe('page')
})

test('language and theme stay as they were chosen', async () => {
  const page = await app.openPhone()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const ground = () => page.evaluate(() => getComputedStyle(document.body).backgroundColor)

  await button('设置').click()
  await page.getByRole('radio', { name: '开' }).click()
  await button(/^语言设置/).click()
  await button('朝鲜语').click()
  await button('마이').waitFor()
  await page.reload()
  await button('마이').waitFor()
  expect(await ground()).toBe('rgb(22, 24, 29)')

  await button('설정').click()
  await button(/^언어 설정/).click()
  await button('중국어').click()
  await button('我的').waitFor()
})

test('a phone in Korean starts in Korean, until its member chooses', async () => {
  const page = await app.openPhone('', { locale: 'ko-KR' })
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await button('마이').waitFor()
  await button('설정').click()
  await button(/^언어 설정/).click()
  await button('중국어').click()
  await button('我的').waitFor()
  // The phone itself is still Korean after this, so Chinese can only come from the stored choice.
  await page.reload()
  await button('我的').waitFor()
})

test('a start that lost its texts opens on another try', async () => {
  const page = await app.openPhone()
  // Matches only the language files, such as "/assets/ko-1a2b.js"; the rest of the app still loads
  // and can offer the retry.
  const texts = /\/assets\/(ko|zh-Hans)-/
  await page.route(texts, (route) => route.abort())
  await page.reload()
  const again = page.getByRole('button', { name: '重试 · 다시 시도' })
  await again.waitFor()
  // Has to come before the tap, or the second try would be cut off as well.
  await page.unroute(texts)
  await again.click()
  await page.getByRole('button', { name: '我的' }).waitFor()
  expect(await again.count()).toBe(0)
})

test('a web view that was never renewed opens the app, and leads into a page and back', async () => {
  const page = await app.openPhone()
  // Such a script runs before the page's own ones, but only from the next load on, hence the
  // reload. A call to one of the removed functions throws unless the app brings a substitute, and
  // serveApp turns an uncaught exception into a failure of the file.
  await page.addInitScript(() => {
    for (const name of ['at', 'findLast']) Reflect.deleteProperty(Array.prototype, name)
    Reflect.deleteProperty(Object, 'hasOwn')
    Reflect.deleteProperty(HTMLElement.prototype, 'inert')
  })
  await page.reload()
  const card = page.getByRole('button', { name: /布艺三人沙发/ })
  await card.click()
  await page.getByRole('heading', { name: /布艺三人沙发/ }).waitFor()
  await page.goBack()
  await card.waitFor()
})
