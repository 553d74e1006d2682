/*
 * Two members on separate phones carry a join request through: one asks, the group's founder
 * approves, and the first then posts and leaves. The group's address is taken from the first phone
 * and opened on the second, so both look at the same group.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { logIn, serveApp } from '../support/browser'

const app = await serveApp()

test('a neighbour asks to join, is let in by the founder, writes, and leaves', async () => {
  const open = async (username: string, path: string) => {
    const page = await app.openPhone(`#/pages/account/login?returnUrl=${encodeURIComponent(path)}`)
    await logIn(page, username)
    return page
  }
  const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

  const sora = await open('sora', '/pages/community-publish/groupJoin/form')
  await sora.getByRole('searchbox').fill('旧物')
  await button(sora, '妈妈们的旧物角').tap()
  await button(sora, '申请加入').tap()
  await button(sora, '审核中').waitFor()

  // Cuts the route out of the address: one ending in #/a?id=1 gives /a?id=1, which open() can use
  // as its return path.
  const group = sora.url().split('#')[1] ?? ''
  const xiaomei = await open('xiaomei', group)
  const request = xiaomei
    .getByRole('listitem')
    .filter({ hasText: '待审核' })
    .filter({ hasText: '소라' })
  await request.getByRole('button', { name: '通过' }).tap()
  // The pending row names her too, so it must be gone before her name in the list can mean a
  // member.
  await expect.poll(() => request.count()).toBe(0)
  await xiaomei.getByRole('listitem').filter({ hasText: '소라' }).waitFor()

  // Her page dates from before the approval, so it is loaded again to offer 发帖.
  await sora.reload()
  await button(sora, '发帖').tap()
  await sora.getByLabel('标题').fill('小毛衣送人')
  await sora.getByLabel('内容').fill('洗干净了，周六来拿')
  await button(sora, '提交发布').tap()
  await sora.getByText('帖子 2篇').waitFor()
  // Not to the form, whose button would publish again
  await sora.goBack()
  await button(sora, '妈妈们的旧物角').tap()

  await button(sora, '已加入').tap()
  await button(sora, '申请加入').waitFor()
})
