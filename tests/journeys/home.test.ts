/*
 * Looks at the home feed from a phone without a login: narrowing and blocking, pictures after a
 * lost connection, and lists that failed to load. The first test goes on from one state to the
 * next, so its steps depend on their order. The other two cut the network in different ways, one
 * for the whole browser context and one for the requests under /v1/ alone.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a neighbour narrows the feed to what lies near, opens a card and blocks its author', async () => {
  const page = await app.openPhone()
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const cards = (text: string) => page.getByRole('listitem').filter({ hasText: text })
  const search = page.getByRole('searchbox')

  await page.getByRole('button', { name: '带车筐的自行车，等你来骑' }).waitFor()
  await cards('美食预约').first().waitFor()
  await cards('闲置').first().waitFor()

  await button('二手车').click()
  await cards('代步小车').waitFor()
  // It stands on the second page: the list goes on looking for it by itself.
  await button('皮卡/轻卡').click()
  await cards('픽업트럭').waitFor()
  expect(await cards('代步小车').count()).toBe(0)

  await search.fill('没有这样的车')
  await page.getByText('暂无数据').waitFor()
  await button('清除').click()
  await cards('픽업트럭').waitFor()

  await button('闲置').first().click()
  await button('地区选择').click()
  await button('延吉').click()
  // Listening starts before the clicks and is awaited after them, since a request sent before
  // anyone listens would be missed. The region travels percent-encoded in the address.
  const narrowed = page.waitForRequest((request) =>
    request.url().includes(`region_text=${encodeURIComponent('北大区')}`),
  )
  await button('北大区').click()
  await button('确定').click()
  await narrowed
  await cards('带车筐的自行车').waitFor()

  await button('设置').click()
  await page.getByRole('button', { name: '缩略图设置' }).click()
  await button('缩略图').click()
  // One step back at a time: from the choices, then from the panel.
  await page.goBack()
  await page.getByRole('dialog', { name: '设置' }).waitFor()
  await page.goBack()
  await page.getByRole('dialog').waitFor({ state: 'detached' })

  await button('带车筐的自行车，骑了一年多').click()
  await expect.poll(() => page.url()).toContain('/pages/home/detail/detail?id=1001')
  await page.goBack()
  // Until the item's page is gone, its recommendations are list items too.
  await expect.poll(() => cards('棉衣').count()).toBe(1)

  await cards('棉衣').hover()
  await page.mouse.down()
  await button('屏蔽').waitFor()
  await page.mouse.up()
  // Both clicks run inside the page: the loop looks for the dialog once per frame and clicks at
  // once, sooner than separate calls from the test could.
  await button('屏蔽').evaluate(async (block: HTMLElement) => {
    block.click()
    const confirm = () => document.querySelector<HTMLElement>('dialog .confirm')
    while (!confirm()) await new Promise(requestAnimationFrame)
    // The second tap of a quick finger is no answer.
    confirm()?.click()
  })
  await page.getByRole('dialog').getByRole('button', { name: '屏蔽' }).click()
  await cards('棉衣').waitFor({ state: 'detached' })
  // The bicycle was in this list before, so the block reaches further than the card that was held.
  expect(await cards('带车筐的自行车').count()).toBe(0)
})

test('pictures that a lost connection kept away come when it is back', async () => {
  const page = await app.openPhone()
  const missing = page.locator('.picture .missing')
  await page.getByRole('button', { name: '二手车', exact: true }).click()
  await page.getByRole('listitem').filter({ hasText: '代步小车' }).waitFor()

  await page.context().setOffline(true)
  await page.getByRole('listitem').filter({ hasText: '二手车' }).last().scrollIntoViewIfNeeded()
  // At least one picture has to be missing first, or the zero below would hold without any picture
  // coming back.
  await missing.first().waitFor()
  await page.context().setOffline(false)
  await expect.poll(() => missing.count()).toBe(0)
})

test('what has not loaded is asked for again: on a tap, and at the end of the list', async () => {
  const page = await app.openPhone()
  const cards = page.getByRole('listitem')
  const banner = page.getByRole('button', { name: '带车筐的自行车，等你来骑' })
  // Aborts the data requests alone, so the page itself can still be reloaded while cut off.
  const cutOff = () => page.route('**/v1/**', (route) => route.abort())
  const connect = () => page.unroute('**/v1/**')

  await cutOff()
  await page.reload()
  const retry = page.getByRole('button', { name: '没有加载成功，点这里重试' })
  await retry.waitFor()
  await connect()
  await retry.click()
  await Promise.all([banner.waitFor(), cards.first().waitFor()])

  await page.getByRole('button', { name: '二手车', exact: true }).click()
  // The wheel scrolls what lies under the pointer, so it is put over the list first.
  await cards.filter({ hasText: '代步小车' }).hover()
  await cutOff()
  await page.mouse.wheel(0, 9000)
  await page.getByRole('button', { name: '加载失败，点这里重试' }).waitFor()
  await connect()
  // At the end of the list another turn downwards moves nothing; going up first makes it possible
  // to reach the end anew.
  await page.mouse.wheel(0, -900)
  await cards.filter({ hasText: '代步小车' }).hover()
  await page.mouse.wheel(0, 9000)
  await cards.filter({ hasText: '픽업트럭' }).waitFor()
})
