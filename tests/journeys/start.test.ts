import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('the app opens at home and every tab can be reached', async () => {
  const page = await app.openPhone()
  const tab = (name: string) =>
    page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })
  await tab('闲置').waitFor()
  for (const name of ['社区', '商城', '消息', '我的', '闲置']) {
    await tab(name).click()
    await expect.poll(() => tab(name).getAttribute('aria-current')).toBe('page')
  }
})
