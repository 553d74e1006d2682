/*
 * Registers a member on one page, logs out while a second window of the same browser context has
 * the same question open, and logs in again. Both windows share cookies and storage, so the logout
 * in the first has to show in the second. The account made at the start is the one used at the
 * end, so the steps depend on their order.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()
const profile = '/pages/account/profile'

/** What the browser draws above everything else. */
async function topOfScreen(page: Page) {
  const tools = await page.context().newCDPSession(page)
  // DevTools hands out node ids only after the document has been asked for, so this call comes
  // before the two that deal in ids. The top layer is listed from bottom to top, hence at(-1)
  // below.
  await tools.send('DOM.getDocument')
  const { nodeIds } = await tools.send('DOM.getTopLayerElements')
  const { node } = await tools.send('DOM.describeNode', { nodeId: nodeIds.at(-1) })
  return node.attributes?.join(' ')
}

test('a newcomer registers, logs out and comes back to where the login was asked for', async () => {
  const page = await app.openPhone(
    `#/pages/account/register?returnUrl=${encodeURIComponent(profile)}`,
  )
  const field = (name: string) => page.getByLabel(name, { exact: true })
  const button = (name: string) => page.getByRole('button', { name, exact: true })

  await field('账号').fill('minji')
  await field('昵称').fill('민지')
  await field('密码').fill('kelmo-2027')
  await field('再次输入密码').fill('kelmo-2027')
  await page.getByRole('checkbox').check()
  await button('注册并登录').click()
  await expect.poll(() => page.url()).toContain(profile)
  await expect.poll(() => field('昵称').inputValue()).toBe('민지')

  const otherWindow = await page.context().newPage()
  await otherWindow.goto(`${app.address}#${profile}`)
  await otherWindow.getByRole('button', { name: '退出登录' }).click()
  await otherWindow.getByRole('dialog').waitFor()

  await button('退出登录').click()
  const question = page.getByRole('dialog')
  await question.waitFor()
  await page.context().setOffline(true)
  await page.getByText('网络类型').waitFor()
  expect(await topOfScreen(page)).toContain('notices')
  await page.context().setOffline(false)
  await question.getByRole('button').last().click()
  await expect.poll(() => page.url()).toContain('/pages/ucenter/ucenter')
  await field('昵称').waitFor({ state: 'detached' })
  await otherWindow.getByRole('button', { name: '登录', exact: true }).waitFor()
  // count() doesn't wait, so the login button is awaited first: by then the window has taken in
  // the logout, and its open question must be gone.
  expect(await otherWindow.getByRole('dialog').count()).toBe(0)

  await page.goto(`${app.address}#/pages/account/login?returnUrl=${encodeURIComponent(profile)}`)
  await field('账号').fill('minji')
  await field('密码').fill('wrong')
  await page.getByRole('checkbox').check()
  await button('登录').click()
  await page.getByText('账号或密码不正确').waitFor()
  expect(await field('账号').inputValue()).toBe('minji')
  await field('密码').fill('kelmo-2027')
  await button('登录').click()
  await expect.poll(() => page.url()).toContain(profile)
})
