/*
 * Searches while an item page lies below, then opens the search again to see that the word was
 * kept and can be cleared.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a word that is searched for shows in the item page below', async () => {
  const page = await app.openPhone('#/pages/home/detail/detail?id=1002')
  await page.getByRole('heading', { name: /布艺三人位?沙发/ }).waitFor()

  await page.goto(`${app.address}#/pages/home/search/search`)
  await page.getByRole('searchbox').fill('自行车')
  await page.keyboard.press('Enter')
  await page.getByRole('heading', { name: /自行车/ }).waitFor()
  // The address still names item 1002 while the heading shows the bicycle: the result plays in the
  // page that was already there.
  expect(page.url()).toContain('detail?id=1002')
  await page.getByRole('searchbox').waitFor({ state: 'detached' })

  await page.goto(`${app.address}#/pages/home/search/search`)
  await page.getByRole('button', { name: '自行车', exact: true }).waitFor()
  await page.getByRole('button', { name: '清除' }).click()
  await page.getByText('输入关键词后会在播放流中显示搜索结果。').waitFor()
})
