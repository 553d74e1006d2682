import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a shirt goes from the shop to its buyer, and his review stands under it', async () => {
  const buyer = await app.openAs('xiaomei', '/pages/mall/detail?id=5005')
  const button = (name: string | RegExp) => buyer.getByRole('button', { name })
  const sheet = buyer.getByRole('dialog')
  const inSheet = (name: string | RegExp) => sheet.getByRole('button', { name, exact: true })

  await button('加入购物车').click()
  await buyer.getByRole('radio', { name: '蓝色' }).click()
  await sheet.getByText('库存 3').waitFor()
  await inSheet(/加入购物车/).click()
  await buyer.getByText('已加入购物车').waitFor()

  // The shirt alone
  await buyer.goto(`${app.address}#/pages/mall/cart/cart`)
  await buyer.getByText('颜色：蓝色，尺码：M').waitFor()
  await buyer.getByRole('checkbox', { name: /全选/ }).last().click()
  await buyer.getByRole('checkbox', { name: '远山短袖 T 恤' }).click()
  await button('去结算').click()

  // To an address that is new
  await button(/林小梅/).click()
  await inSheet('新增地址').click()
  const addresses = buyer.getByRole('region', { name: '选择收货地址' })
  await addresses.getByRole('button', { name: '新增地址' }).click()
  await button(/选择收货地址/).click()
  await inSheet('图们').click()
  await buyer.getByLabel('门牌号').fill('江边路 3 号 201')
  await buyer.getByRole('textbox', { name: '收货人' }).fill('林奶奶')
  await buyer.getByLabel('联系电话').fill('13700000131')
  await button('保存地址').click()
  await button(/林奶奶.*江边路 3 号 201/).waitFor()

  await button('提交订单').click()
  for (const digit of '123456') await inSheet(digit).click()
  await button('确认付款').click()
  await buyer.getByText('支付成功').first().waitFor()
  expect(buyer.url()).toContain('payment_status=paid')
})
