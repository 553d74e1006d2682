/*
 * Checks where `afterLogin` leads for an asked address and the page below the login: back, to a
 * tab, to another page, or home for what may not follow a login.
 */
import { expect, test } from 'vitest'
import { afterLogin } from './returnAddress'

/**
 * The title is 书 percent-encoded: the row that asks for the plain character matches because both
 * sides are decoded before they are compared.
 */
const detail = { id: 1, route: 'pages/home/detail/detail', query: { id: '7', title: '%E4%B9%A6' } }
const orders = { id: 1, route: 'pages/mall/orders/orders', query: { state_type: 'state_new' } }
const outside = { id: 1, route: 'pages/common/webview/webview', query: { url: 'elsewhere' } }
const home = { go: 'tab', url: '/pages/home/index' }

// A `sale_scene` that the page lacks still counts as a match and goes back; a lacking `auto_pay`
// doesn't, so the orders open anew. A tab loses its query.
test.each([
  ['', detail, { go: 'back' }],
  ['', undefined, home],
  ['', outside, home],
  ['/pages/home/detail/detail?id=7', detail, { go: 'back' }],
  ['/pages/home/detail/detail?id=7&title=书', detail, { go: 'back' }],
  ['/pages/home/detail/detail?id=7&sale_scene=used_car', detail, { go: 'back' }],
  ['pages/home/detail/detail?id=8', detail, { go: 'page', url: '/pages/home/detail/detail?id=8' }],
  [
    '/pages/mall/orders/orders?state_type=state_new&auto_pay=1&pay_sn=9',
    orders,
    { go: 'page', url: '/pages/mall/orders/orders?state_type=state_new&auto_pay=1&pay_sn=9' },
  ],
  ['/pages/message/message?from=x', detail, { go: 'tab', url: '/pages/message/message' }],
  ['/pages/account/login', detail, home],
  ['/pages/common/webview/webview?url=https%3A%2F%2Felsewhere.example', detail, home],
  ['/pages/nowhere', detail, home],
  ['https://elsewhere.example/pages/home/index', detail, home],
  ['//elsewhere.example', detail, home],
  ['javascript:alert(1)', detail, home],
])('a login for "%s" leads on', (returnUrl, below, destination) => {
  expect(afterLogin(returnUrl, below)).toEqual(destination)
})
