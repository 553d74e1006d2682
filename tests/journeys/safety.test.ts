/*
 * Blocks a neighbour from the menu of one item, watches the list lose two items, then lifts the
 * block in the settings and expects both back. The second item is never touched itself, which
 * shows that the block counts for the neighbour and not for the item.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('小梅 blocks a neighbour, thinks better of it, and sees all that is for sale again', async () => {
  const page = await app.openAs('xiaomei', '/pages/home/index')
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const cards = (text: string) => page.getByRole('listitem').filter({ hasText: text })
  const tab = (name: string) => page.getByRole('navigation').getByRole('button', { name }).tap()

  await button('闲置').first().tap()
  await cards('滚筒洗衣机').waitFor()
  await cards('布艺三人沙发').hover()
  // The press is held until the menu shows; released earlier, it could count as a plain tap.
  await page.mouse.down()
  await button('屏蔽').waitFor()
  await page.mouse.up()
  await button('屏蔽').tap()
  await page.getByRole('dialog').getByRole('button', { name: '屏蔽' }).tap()
  await expect.poll(() => cards('布艺三人沙发').count()).toBe(0)
  expect(await cards('滚筒洗衣机').count()).toBe(0)

  await tab('我的')
  await page.getByLabel('设置', { exact: true }).tap()
  await button('举报与屏蔽').tap()
  await button('解除屏蔽').first().tap()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  await page.getByText('已解除屏蔽').waitFor()
  await page.goBack()
  await tab('闲置')
  await cards('布艺三人沙发').waitFor()
  await cards('滚筒洗衣机').waitFor()
})
