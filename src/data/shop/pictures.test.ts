/*
 * Checks that six pages show a picture from the same address. The same sent address goes straight
 * into four mappers, and into queued service replies for the cart and the seller's goods, which
 * are fetched. Full addresses and those starting with two slashes stay as sent, while a path from
 * the root gets the site's address in front.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { mapMallGoodsCard } from './catalogue/card'
import { fetchCart } from './checkout/cart'
import { mapCheckoutPreview } from './checkout/preview'
import { mapGoodsDetail } from './goods/detail'
import { mapOrderLine } from './orders/lines'
import { fetchSellerGoods } from './seller/goods'

test.each([
  ['https://pictures.example/data/upload/a.jpg', 'https://pictures.example/data/upload/a.jpg'],
  ['//pictures.example/a.jpg', '//pictures.example/a.jpg'],
  ['/data/upload/a.jpg', 'http://kelmo.test/data/upload/a.jpg'],
])('goods have their picture %s from where it lies, on every page', async (sent, shown) => {
  const phone = createTestPlatform()
  await phone.login('haneul')
  const row = { items_image_url: sent }
  // One store record serves both the cart reply and the checkout preview, so it holds its rows
  // under two names.
  const stores = [{ items: [row], items_list: [row] }]
  phone.service.next({ action: 'member_cart/cart_list', data: { cart_list: stores } })
  const goods = { items_list: [{ items_image: sent }] }
  phone.service.next({ action: 'seller_items/items_list', data: goods })

  // The replies must be queued before this, as the fetches run while the object is being built.
  expect({
    card: mapMallGoodsCard(row).image,
    page: mapGoodsDetail({ items_image: [sent] }, 1).images[0],
    cart: (await fetchCart()).items[0]?.images[0],
    checkout: mapCheckoutPreview({ store_cart_list: stores }).items[0]?.image,
    orders: mapOrderLine(row, 1).image,
    seller: (await fetchSellerGoods()).list[0]?.image,
  }).toEqual({
    card: shown,
    page: shown,
    cart: shown,
    checkout: shown,
    orders: shown,
    seller: shown,
  })
})
