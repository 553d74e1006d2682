/*
 * Takes one listing through a long journey on a phone-sized page: log in, publish an item with two
 * photos, find it as the first priced card of the feed, then edit it through the id in its
 * address. Each step starts from the screen that the step before it left, so their order is fixed.
 * The phone's keyboard is imitated by shrinking the visual viewport.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { compose, serveApp } from '../support/browser'

const app = await serveApp()

/**
 * The getter is laid over the viewport's own one and reads innerHeight afresh, so it stays right
 * when the phone is turned: 420 covered of 844 leaves 424. It must be configurable, or the next
 * call could not define it again. No real resize takes place, hence the event sent by hand.
 */
const layKeyboard = (page: Page, height: number) =>
  page.evaluate((covered) => {
    const view = window.visualViewport!
    const height = { get: () => innerHeight - covered, configurable: true }
    Object.defineProperty(view, 'height', height)
    view.dispatchEvent(new Event('resize'))
  }, height)

test('a neighbour publishes a rice cooker, finds it first in the feed and mends its title', async () => {
  const home = encodeURIComponent('/pages/home/index')
  const page = await app.openPhone(`#/pages/account/login?returnUrl=${home}`)
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.getByLabel('账号', { exact: true }).fill('xiaomei')
  await page.getByLabel('密码', { exact: true }).fill('kelmo123')
  await page.getByRole('checkbox').check()
  await button('登录').click()

  const publish = button('要发布什么内容？')
  await publish.click()
  // The panel leaves its button free: another tap there closes it.
  await publish.click({ force: true })
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await publish.click()
  await button('我的闲置').click()
  // Awaited only after the click: a wait that began later could miss the chooser.
  const dialog = page.waitForEvent('filechooser')
  await button('相册选择').click()
  const photos = ['public/static/logo.png', 'public/static/member/default-home-cover.png']
  await (await dialog).setFiles(photos)
  await page.getByLabel('标题').fill('九成新的')
  await compose(page, '电饭锅')
  // The keyboard's "next"
  await page.keyboard.press('Enter')
  await page.keyboard.insertText('用了半年，搬家用不上了。')

  // An iPhone's keyboard covers half of the page, and more of a turned one: the field comes up with
  // the frame, and the publish button leaves it the room.
  for (const covered of [420, 620]) {
    await layKeyboard(page, covered)
    const field = await page.getByLabel('详细说明').boundingBox()
    expect(field!.y + field!.height).toBeLessThan(844 - covered)
  }
  await layKeyboard(page, 0)

  await button(/^分类/).click()
  await button(/^家电/).click()
  await button(/^厨房电器/).click()
  await button(/^价格/).click()
  await button('8').click()
  await button('0').click()
  await button('确认金额').click()
  await button(/^希望交易地点/).click()
  await button(/大学正门公交站/).click()
  await button('确认').click()
  // nth(1) is the second match, so both photos have to be up before the form is sent.
  await page.getByText('上传完成').nth(1).waitFor()
  await button('提交发布').click()

  const first = page.getByRole('list').getByRole('listitem').filter({ hasText: '元' }).first()
  await first.filter({ hasText: '九成新的电饭锅' }).waitFor()
  expect(await first.textContent()).toMatch(/80元.*延大区/)
  await first.getByRole('button', { name: '九成新的电饭锅' }).click()
  await page.getByText('1 / 2').waitFor()

  // The route and its query lie behind the "#", where searchParams does not look. Without that
  // sign, "/#/pages/x?id=7" parses as a path with a query.
  const id = new URL(page.url().replace('#', '')).searchParams.get('id')
  await page.goto(`${app.address}#/pages/publish/main/form?mode=edit&items_id=${id}`)
  await page.getByText('上传完成').nth(1).waitFor()
  const title = page.getByLabel('标题')
  await title.fill('电饭锅，九成新')
  // She turns the phone while she writes.
  await layKeyboard(page, 200)
  await page.setViewportSize({ width: 844, height: 390 })
  // Turned, the page is 390 high with 200 covered; the title's top has to come to rest above 146.
  await expect.poll(async () => (await title.boundingBox())!.y).toBeLessThan(390 - 200 - 44)
  await page.setViewportSize({ width: 390, height: 844 })
  await layKeyboard(page, 0)
  await button('保存').click()

  // Back on the item's page
  await expect.poll(() => page.url()).toContain('detail')
  await page.reload()
  await page.getByRole('heading', { name: '电饭锅，九成新' }).waitFor()
  await page.getByText('1 / 2').waitFor()
  await page.getByText('延吉 延大区 大学正门公交站').waitFor()
})
