/*
 * An author edits her post and manages her items, and the changes are then looked for on other
 * pages of the app. The first test checks a title, a reserved mark, a moved-up item and a deleted
 * one; the second slows a deletion down to see that a feed already on screen still drops the item.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('an author mends her post, and looks after what she sells', async () => {
  const post = '/pages/community/detail/detail?id=13&identity=local_life&postType=normal'
  const page = await app.openAs('xiaomei', post)
  const button = (name: string) => page.getByRole('button', { name, exact: true })

  await button('编辑').click()
  const editor = page.getByRole('dialog')
  await editor.getByRole('textbox', { name: '填写标题' }).fill('橘猫找到家了')
  await editor.getByRole('button', { name: '保存' }).click()
  await editor.waitFor({ state: 'detached' })
  await page.goBack()
  await page.getByRole('heading', { name: '橘猫找到家了', level: 1 }).waitFor()

  await page.goto(`${app.address}#/pages/ucenter/my-content/list`)
  const card = (text: string) => page.getByRole('article').filter({ hasText: text })
  await card('宝宝穿小的棉衣').getByRole('button', { name: '预约中' }).click()
  await card('办公椅').getByRole('button', { name: '擦亮' }).click()
  await card('自行车').getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await card('自行车').waitFor({ state: 'detached' })
  // 擦亮 is expected to move the chair to the top of her list.
  expect(await page.getByRole('article').first().textContent()).toContain('办公椅')

  await page.goto(`${app.address}#/pages/home/index`)
  await button('闲置').first().click()
  const feed = page.getByRole('listitem')
  await feed.filter({ hasText: '办公椅' }).waitFor()
  expect(await feed.filter({ hasText: '宝宝穿小的棉衣' }).textContent()).toContain('预约中')
  // count() doesn't wait, so the chair is awaited first as a sign that the feed is there.
  expect(await feed.filter({ hasText: '带车筐的自行车' }).count()).toBe(0)
})

test('what is deleted on a slow line leaves the home tab that shows already', async () => {
  const page = await app.openAs('xiaomei', '/pages/home/index')
  // Until their page is gone, her own things are list items, too.
  const feed = page
    .getByRole('listitem')
    .filter({ hasText: '办公椅', hasNot: page.getByRole('article') })
  await page.getByRole('button', { name: '闲置' }).first().click()
  await feed.waitFor()

  await page.goto(`${app.address}#/pages/ucenter/my-content/list`)
  await page
    .getByRole('article')
    .filter({ hasText: '办公椅' })
    .getByRole('button', { name: '删除' })
    .click()
  // Set after the question is opened and before it is answered, so the delay of 2500 ms falls on
  // the deletion itself.
  await app.next({ action: 'member_personal_store/delete_items', delay: 2500 })
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await page.goBack()
  // isVisible() looks once without waiting: the deletion is still under way, and the item has to
  // be there until its answer comes.
  expect(await feed.isVisible()).toBe(true)
  await feed.waitFor({ state: 'detached' })
})
