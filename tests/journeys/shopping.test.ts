import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a shirt goes from the shop through cart and payment to its buyer', async () => {
  const buyer = await app.openAs('xiaomei', '/pages/mall/detail?id=5005')
  const button = (name: string | RegExp) => buyer.getByRole('button', { name })
  const sheet = buyer.getByRole('dialog')

  await button('加入购物车').click()
  await buyer.getByRole('radio', { name: '蓝色' }).click()
  await sheet.getByText('库存 3').waitFor()
  await sheet.getByRole('button', { name: /加入购物车/ }).click()
  await buyer.getByText('已加入购物车').waitFor()

  await buyer.goto(`${app.address}#/pages/mall/cart/cart`)
  await buyer.getByText('颜色：蓝色，尺码：M').waitFor()
  // The shirt alone.
  await buyer.getByRole('checkbox', { name: /全选/ }).last().click()
  await buyer.getByRole('checkbox', { name: '远山短袖 T 恤' }).click()
  await button('去结算').click()
  await button('提交订单').click()
  for (const digit of '123456')
    await sheet.getByRole('button', { name: digit, exact: true }).click()
  await button('确认付款').click()
  await buyer.getByText('支付成功').first().waitFor()
})
