import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('system back, a reload and strange addresses always leave a way on', async () => {
  const page = await app.openPhone('#/pages/account/login')
  const heading = page.getByRole('heading', { level: 1 })
  const shown = (title: string) => expect.poll(() => heading.textContent()).toBe(title)
  await shown('登录')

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
