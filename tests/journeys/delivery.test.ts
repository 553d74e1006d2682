/*
 * Two members are logged in at once: the buyer orders produce and creates a delivery address
 * halfway through, and the seller then finds the order. The address is put together from a
 * searched city, a district and a typed door number, and the same full text is expected on the
 * order form and in both lists.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('who has no address yet adds one on the way, and has produce brought there', async () => {
  const [buyer, seller] = await Promise.all([
    app.openAs('sora', '/pages/agriculture/detail?items_id=3001'),
    app.openAs('13800001234', '/pages/agriculture/manage'),
  ])
  const button = (name: string | RegExp) => buyer.getByRole('button', { name })
  const fill = (name: string, text: string) => buyer.getByRole('textbox', { name }).fill(text)

  await button('增加').first().click()
  await button('送货上门').click()
  await fill('联系人姓名', '小罗')
  await fill('联系电话', '13700000106')
  await button(/^收货地址/).click()
  await button('管理地址').click()

  await button('新增地址').click()
  await button('搜索').click()
  await buyer.getByRole('searchbox', { name: '输入城市名进行搜索' }).fill('延吉市')
  await button(/^延吉/).click()
  await button('北大区').click()
  await button('确认').click()
  await fill('门牌号', '3 栋 201')
  await fill('收货人', '小罗')
  await fill('联系电话', '13700000106')
  await button('保存地址').click()

  const address = '吉林省 延边朝鲜族自治州 延吉 北大区 3 栋 201'
  // The form must show the new address before it is submitted, as the order is expected to carry
  // it.
  await button(`收货地址 ${address}`).waitFor()
  await button('提交预约').click()
  await expect.poll(() => buyer.url()).toContain('/pages/agriculture/manage?tab=buyer')
  await buyer.getByRole('listitem').getByText(address).waitFor()

  // The seller's page was opened before the order existed, so it is loaded again.
  await seller.reload()
  await seller.getByRole('listitem').filter({ hasText: '小罗' }).getByText(address).waitFor()
})
