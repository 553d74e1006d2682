/*
 * Follows one shirt between two phones: the buyer chooses and pays, the store sends, the buyer
 * confirms and reviews. The two share nothing but the service behind the app, so each half relies
 * on what the other has already stored there, and the halves cannot be swapped.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a shirt goes from the shop to its buyer, and his review stands under it', async () => {
  const buyer = await app.openAs('xiaomei', '/pages/mall/mall')
  const button = (name: string | RegExp) => buyer.getByRole('button', { name })
  const sheet = buyer.getByRole('dialog')
  // Exact, as '1' would otherwise match each button with a 1 in its name. Regular expressions are
  // not affected by it.
  const inSheet = (name: string | RegExp) => sheet.getByRole('button', { name, exact: true })

  await button('远山短袖 T 恤').click()
  await button('加入购物车').click()
  await buyer.getByRole('radio', { name: '蓝色' }).click()
  await sheet.getByText('库存 3').waitFor()
  await inSheet(/加入购物车/).click()
  await buyer.getByText('已加入购物车').waitFor()

  // The shirt alone
  await buyer.goto(`${app.address}#/pages/mall/cart/cart`)
  await buyer.getByText('颜色：蓝色，尺码：M').waitFor()
  // Two toggles: the shirt ends up as the only choice provided that everything is chosen when the
  // cart opens.
  await buyer.getByRole('checkbox', { name: /全选/ }).last().click()
  await buyer.getByRole('checkbox', { name: '远山短袖 T 恤' }).click()
  await button('去结算').click()

  // To an address that is new
  await button(/林小梅/).click()
  await inSheet('新增地址').click()
  const addresses = buyer.getByRole('region', { name: '选择收货地址' })
  await addresses.getByRole('button', { name: '新增地址' }).click()
  await button(/选择收货地址/).click()
  await inSheet(/^吉林省/).click()
  await inSheet('图们').click()
  await inSheet('确认').click()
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

  // The store sends it
  const seller = await app.openAs('wangshifu', '/pages/mall/orders/orders?scope=seller')
  // Finds a dialog by its question, so the calls must follow the order in which the app asks.
  // Without a text it only confirms.
  const answer = async (question: string, text?: string) => {
    const asked = seller.getByRole('dialog', { name: question })
    if (text) await asked.getByRole('textbox').fill(text)
    await asked.getByRole('button', { name: '确认' }).click()
  }
  await answer('卖家登录')
  await answer('卖家账号', 'songjiang')
  await answer('卖家密码', 'kelmo123')
  // A locator is looked up anew at each use: the wait for the new state below again reads the
  // first row with this shirt.
  const sold = seller.getByRole('listitem').filter({ hasText: '远山短袖 T 恤' }).first()
  await sold.getByRole('button', { name: '发货' }).click()
  await seller.getByRole('button', { name: '邻里配送' }).click()
  await answer('运单号', 'LL2027')
  await sold.getByText('待收货').waitFor()

  await buyer.goto(`${app.address}#/pages/mall/orders/orders?state_type=3`)
  await button('确认收货').first().click()
  await inSheet('确认').click()
  await buyer.goto(`${app.address}#/pages/mall/orders/orders?state_type=5`)
  await button('写评价').first().click()
  // One step to the left moves the first rating off the value it starts with.
  await buyer.getByRole('slider').first().press('ArrowLeft')
  await buyer.getByLabel('商品评价').fill('蓝得像天池')
  await button('提交评价').click()
  await expect.poll(() => buyer.url()).toContain('orders?state_type=5')

  await buyer.goto(`${app.address}#/pages/mall/detail?id=5005`)
  await buyer.getByText('蓝得像天池').waitFor()
})
