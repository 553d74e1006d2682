/*
 * Walks a phone through an item's page and what is reached from it: pictures, the seller's home,
 * another car and the chat. The visits to the seller and to the other car end with a step back,
 * after which the first car's heading must be there again. The second test covers an id whose item
 * can't be seen.
 */
import { expect, test } from 'vitest'
import { logIn, serveApp } from '../support/browser'

const app = await serveApp()

test('a neighbour looks at a car, keeps it, rates its seller and asks about it', async () => {
  const page = await app.openPhone('#/pages/home/detail/detail?id=1101')
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const item = page.getByRole('heading', { name: /城市 SUV/ })

  // Pictures
  await page.getByText('1 / 3').waitFor()
  await page.mouse.move(300, 200)
  await page.mouse.down()
  // Five steps put moves in between on the 240 pixels to the left, as a dragging finger would.
  await page.mouse.move(60, 210, { steps: 5 })
  await page.mouse.up()
  await page.getByText('2 / 3').waitFor()

  // A guest's heart leads to the login and back
  await button('收藏').tap()
  await logIn(page, 'xiaomei')
  // The login leads back to the item but doesn't carry out the first tap, so the heart is tapped
  // again.
  await button('收藏').tap()
  await page.getByText('已收藏商品').waitFor()
  await page.reload()
  await button('已收藏').waitFor()

  // The seller's home
  await button(/王师傅/).tap()
  await button(/评价/).first().click()
  await button('评价TA').click()
  await button('5 星').click()
  await page.getByRole('textbox').fill('人很爽快，车况说得清楚')
  await button('发布').click()
  await page.getByText('人很爽快，车况说得清楚').waitFor()
  await page.goBack()
  await item.waitFor()

  // Another car above this one
  await button(/纯电 SUV/).click()
  await page.getByRole('heading', { name: /纯电 SUV/ }).waitFor()
  await page.goBack()
  await item.waitFor()

  // The page above may still be on its way out.
  await button('聊天后预约').first().tap()
  // The & after 1101 keeps a longer id such as 11012 from matching.
  await expect.poll(() => page.url()).toMatch(/chat\?user_id=[^&]+.*&trade_item_id=1101&/)
})

test('an item that is gone leaves a way back', async () => {
  const page = await app.openPhone('#/pages/home/detail/detail?id=9')
  await page.getByText('现在看不到这个内容了').waitFor()
  await page.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => page.url()).toContain('#/pages/home/index')
})
