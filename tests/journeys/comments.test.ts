/*
 * Logs a member in on the way to an item's comments, changes one of them and deletes it, with the
 * number on the tab going from 3 to 2.
 */
import { test } from 'vitest'
import { logIn, serveApp } from '../support/browser'

const app = await serveApp()

test('a member mends a comment, then takes it back', async () => {
  const comments = encodeURIComponent('/pages/home/detail/comments?items_id=1002')
  const page = await app.openPhone(`#/pages/account/login?returnUrl=${comments}`)
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await logIn(page, 'xiaomei')

  await page.getByRole('tab', { name: '评论 3' }).waitFor()
  await button('管理').click()
  await button('修正').click()
  await page.getByRole('textbox').fill('两米二的客厅放得下吗？')
  await button('保存').click()
  await page.getByRole('listitem').getByText('两米二的客厅放得下吗？').waitFor()

  await button('管理').click()
  await button('删除').click()
  await page.getByText('确定删除这条评论吗？').waitFor()
  // The question is awaited first, so that this click answers it and doesn't hit the 删除 that
  // opened it.
  await button('删除').click()
  await page.getByRole('tab', { name: '评论 2' }).waitFor()
})
