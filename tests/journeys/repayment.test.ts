import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('an order whose payment was cancelled is paid from the orders, and stays one', async () => {
  const page = await app.openAs('xiaomei', '/pages/mall/cart/cart')
  const button = (name: string) => page.getByRole('button', { name, exact: true })

  // What is left chosen comes from one store, so it is one order.
  await page
    .getByRole('checkbox', { name: /全选 \d/ })
    .last()
    .click()
  await button('去结算').click()
  await button('提交订单').waitFor()
  // So soon on the same spot, the next tap would count as the second half of this one.
  await page.waitForTimeout(400)
  await button('提交订单').click()
  for (const digit of '123456') await button(digit).click()
  await page.getByRole('dialog', { name: '付款' }).getByRole('button', { name: '取消' }).click()
  await page.getByText('支付尚未确认').waitFor()

  await button('重新支付').click()
  await button('确认支付').click()
  await button('确认付款').click()
  const paySn = await page.getByText(/^86\d+$/).textContent()
  await button('查看订单').click()

  const order = page.getByRole('listitem').filter({ hasText: paySn!.replace('86', '订单号 76') })
  await order.getByText('待发货').waitFor()
  expect(await order.count()).toBe(1)
  await page.getByRole('button', { name: '待付款 2' }).waitFor()
})
