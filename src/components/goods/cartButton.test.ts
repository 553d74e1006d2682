// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { clearAllSessions } from '~/common/memberSession'
import { pageContextKey } from '~/platform/page'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import CartButton from './CartButton.vue'

test('the number of the cart stays when no answer comes, but for no guest and no other member', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { page } = openTestPage(() => {})
  const place = document.createElement('div')
  createApp(CartButton).provide(pageContextKey, page).mount(place)
  const number = () => place.querySelector('span')?.textContent
  await vi.waitFor(() => expect(number()).toBe('2'))

  const carts = () => phone.service.calls.filter(({ action }) => action === 'member_cart/cart_list')
  // Counts the requests first, so that the wait ends only with a new one and not with one from
  // before.
  async function comeBack() {
    const asked = carts().length
    page.run('show')
    await vi.waitFor(() => expect(carts().length).toBeGreaterThan(asked))
    // The request is recorded before its outcome has reached the button. Without this pause the
    // old number would be checked too early and pass for the wrong reason.
    await new Promise((done) => setTimeout(done, 20))
  }
  phone.service.next({ action: 'member_cart/cart_list', drop: true, times: 9 })
  await comeBack()
  expect(number()).toBe('2')

  // Their login ends while the cart is asked for.
  page.run('show')
  // The request of the line before is still open here, so its outcome must not bring the number
  // back.
  clearAllSessions()
  await vi.waitFor(() => expect(number()).toBeUndefined())
  await phone.login('haneul')
  await comeBack()
  // A 2 here would be the first member's number shown to the second.
  expect(number()).toBeUndefined()
})
