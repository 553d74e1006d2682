import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('小梅 sees what waits for her, and leaves nothing of it behind', async () => {
  const page = await app.openAs('xiaomei', '/pages/ucenter/ucenter')
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await button(/^小梅|头像.*小梅/).waitFor()
  await button(/2\s*待付款/).waitFor()

  // What she has published lies on top where she looks after it.
  await button(/带车筐的自行车/).tap()
  await expect
    .poll(() => page.getByRole('article').first().textContent())
    .toContain('带车筐的自行车')
  await page.goBack()

  await button(/^设置$/).tap()
  await button(/语言设置/).tap()
  await button(/한국어/).tap()
  await expect.poll(() => page.url()).toContain('/pages/home/index')
  await button('마이').tap()
  await button(/2\s*결제대기/).waitFor()

  // Home has such a button too, and may still be on its way out.
  await page.getByLabel('설정', { exact: true }).tap()
  await button('로그아웃').tap()
  await page.getByRole('dialog').getByRole('button', { name: '로그아웃' }).last().tap()
  await button(/로그인해 주세요/).waitFor()
  const left = await page.locator('body').innerText()
  expect(left).not.toMatch(/小梅|带车筐|50\.00/)
})
