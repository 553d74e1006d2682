/*
 * Runs the cart page against the test backend, with a member logged in whose cart has two lines.
 * Changes go through the page's own methods, then the page, the backend's cart and the kept draft
 * are compared.
 */
import { expect, test, vi } from 'vitest'
import { fetchCart } from '~/data/shop/checkout/cart'
import { readCheckoutDraft } from '~/data/shop/checkout/order'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { useCart } from './useCart'

test('the cart changes when the backend has agreed, and hands on what is chosen', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { state: cart } = openTestPage(useCart)
  await vi.waitFor(() => expect(cart.chosen).toHaveLength(2))
  const [first, second] = cart.chosen
  if (!first || !second) throw new Error('小梅 has two lines in her cart')

  phone.service.next({ action: 'member_cart/cart_edit_quantity', error: '库存不足' })
  await cart.setQuantity(first, 9)
  expect(phone.seen.at(-1)).toBe('toast 库存不足')
  expect(cart.chosen[0]?.quantity).toBe(first.quantity)
  // Both calls start at once for the same line. The second has no effect while the first is under
  // way, so the backend ends at 3.
  await Promise.all([cart.setQuantity(first, 3), cart.setQuantity(first, 4)])
  expect((await fetchCart()).items.find(({ cartId }) => cartId === first.cartId)?.quantity).toBe(3)

  // Of three only one is left.
  await cart.setQuantity({ ...first, stock: 1 }, 2)
  expect(cart.chosen[0]?.quantity).toBe(1)

  cart.toggle([second])
  // Left without `await` on purpose: the checkout has to wait for the 5 by itself.
  void cart.setQuantity(first, 5)
  await cart.checkout()
  expect(readCheckoutDraft()?.cartIdString).toBe(`${first.cartId}|5`)
  expect(phone.seen.at(-1)).toBe('open /pages/mall/checkout/checkout')
})

test('taps are held once a line has gone and the next one has moved up, but on no other page', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { state: cart, cover } = openTestPage(useCart)
  await vi.waitFor(() => expect(cart.chosen).toHaveLength(2))
  const [first, second] = cart.chosen
  const left: number[] = []
  // Notes how many lines are left at the moment taps are held.
  phone.platform.feedback.holdTaps = () => void left.push(cart.chosen.length)

  await cart.remove(first!)
  expect(left).toEqual([1])
  const removed = cart.remove(second!)
  // Another page now lies on top, so the second removal adds nothing to `left`.
  cover()
  await removed
  expect([cart.chosen, left]).toEqual([[], [1]])
})
