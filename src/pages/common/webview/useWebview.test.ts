/*
 * Opens the web page composable with different addresses and checks what it decides: text of the
 * app's own, a frame, or nothing at all. Results are read from the returned state and from
 * `phone.seen`, where titles and toasts are noted in order. Prepared service answers stand in for
 * failures and must be queued before the page opens.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { writeStored } from '~/platform/store'
import { useWebview } from './useWebview'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const privacy = 'http://kelmo.test/v1/document/privacy?format=html'
/**
 * A title left out and an empty one differ: without one the page takes its general title, with an
 * empty one it takes the title of the document or the host.
 */
const open = (url: string, title?: string) =>
  openTestPage(useWebview, {
    url: encodeURIComponent(url),
    ...(title === undefined ? {} : { title: encodeURIComponent(title) }),
  })

test('a document loads into the page, in the colour of the theme', async () => {
  const { page, state } = open(privacy, '')
  const titles = () => phone.seen.filter((line) => line.startsWith('title '))
  // This first title is derived from the address alone, before the document has arrived with its
  // own.
  expect(titles()).toEqual(['title 隐私政策条款'])
  await vi.waitFor(() => expect(titles()[1]).toContain('隐私'))
  expect(state.documentHtml.value).toContain('color:#1F2933')
  writeStored('APP_DARK_MODE', 'dark')
  page.run('show')
  expect(state.documentHtml.value).toContain('color:#E8EAED')
})

test.each([{ drop: true }, { text: '{"code":1,"data":{"error":"gone"}}' }])(
  'a document that does not come says so: %j',
  async (answer) => {
    phone.service.next({ action: 'document/privacy', ...answer })
    const { state } = open(privacy)
    expect(state.loading.value).toBe(true)
    await vi.waitFor(() => expect(state.errorText.value).toBe('内容加载失败'))
    expect(phone.seen).toContain('title 支付')
  },
)

test.each(['', 'javascript:alert(1)', 'data:text/html,x', '/pages/home/index'])(
  'the address "%s" opens nothing',
  (address) => {
    const { state } = open(address)
    expect(state.url.value).toBe('')
    expect(phone.seen).toContain('toast 缺少页面地址')
  },
)

test('any other page of the web opens in a frame under its own title', () => {
  const { state } = open('https://shop.example/?a=1&b=100%25', '商店')
  // Decoding the address twice would turn `100%25` into `100%`.
  expect(state.url.value).toBe('https://shop.example/?a=1&b=100%25')
  expect([state.documentMode.value, phone.seen]).toEqual([
    false,
    expect.arrayContaining(['title 商店']),
  ])
})

test('a page of somebody else goes by its host, one of our own host never finds the login', () => {
  const { state } = open('https://shop.example/privacy', '')
  expect(phone.seen).toContain('title shop.example')
  open('https://login.kelmo.example.account.other.example/', '')
  // The host has 41 characters; the last 20 stay behind the dots, so the real owner at the end
  // remains readable.
  expect(phone.seen).toContain('title …ccount.other.example')
  expect(state.frameRights.value).toContain('allow-same-origin')
  // Host names are compared without their port, so 8080 still counts as the app's own host.
  const own = open('http://kelmo.test:8080/upload/page.html').state
  expect(own.frameRights.value).not.toContain('allow-same-origin')
})
