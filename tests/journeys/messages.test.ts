/*
 * Covers messages between members: a chat that reaches the other side by itself, and notices that
 * can be followed, reported or blocked. phoneOf() logs a member in and hands back the page with
 * helpers bound to it, so two members can act in turn in one test. The comment that the second
 * test needs is posted straight to the server before the member opens her notices.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

/** A phone on which this member has logged in, at this page. */
async function phoneOf(username: string, path: string) {
  const page = await app.openPhone(`#/pages/account/login?returnUrl=${encodeURIComponent(path)}`)
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.getByLabel('账号', { exact: true }).fill(username)
  await page.getByLabel('密码', { exact: true }).fill('kelmo123')
  await page.getByRole('checkbox').check()
  await button('登录').click()
  // On the login address the path is encoded, with %2F for its slashes, so this matches only once
  // the login has led on.
  await expect.poll(() => page.url()).toContain(path)
  const write = async (text: string) => {
    const field = page.getByRole('textbox', { name: '消息' })
    await field.fill(text)
    await field.press('Enter')
    await page.getByRole('log').getByText(text).waitFor()
  }
  return { page, button, write }
}

test('two neighbours write to each other, and both see it by themselves', async () => {
  const haneul = await phoneOf('haneul', '/pages/home/index')
  // Timers that run already don't follow the clock.
  await haneul.page.clock.install()
  // The listener is set before the reload so that the answer can't slip by. It is awaited so that
  // the first summary dates from before the message, which then counts as new.
  const firstLook = haneul.page.waitForResponse(/\/summary\?/)
  await haneul.page.reload()
  await firstLook
  const xiaomei = await phoneOf('xiaomei', '/pages/home/detail/detail?id=1102')
  await xiaomei.button('聊天后预约').first().tap()
  await xiaomei.write('你好，车还在吗？')

  // Behind the home feed
  await haneul.page.clock.fastForward(20_000)
  // The jump of 20 seconds fires the timers that fell due, so the news arrives without that much
  // real waiting.
  await haneul.button(/^1\s*消息/).waitFor()
  const banner = haneul.button(/小梅.*车还在吗/)
  await banner.tap()
  await haneul.page.getByRole('log').getByText('车还在吗').waitFor()

  // The sofa's talk lies above the car's, until she answers
  await xiaomei.page.goto(`${app.address}#/pages/message/message`)
  // Rows without a .cover are left out, so first() below is the topmost talk and tells their
  // order.
  const talks = xiaomei.page.getByRole('listitem').filter({ has: xiaomei.page.locator('.cover') })
  await talks.filter({ hasText: '沙发' }).getByRole('button').tap()
  await xiaomei.write('我七点半到')
  await xiaomei.page.goBack()
  await expect.poll(() => talks.first().textContent()).toContain('马上回你')
  // This phone is still in the car's chat, so the answer must lift that talk to the top of the
  // other phone's list, with no reload there.
  await haneul.write('네, 아직 있어요')
  await expect.poll(() => talks.first().textContent()).toContain('아직 있어요')
  const car = talks.filter({ hasText: '하늘' }).filter({ hasText: '세단' })
  expect(await car.locator('img').last().getAttribute('src')).toContain('/data/upload/')

  await xiaomei.page.getByRole('searchbox').fill('세단')
  await expect.poll(() => talks.count()).toBe(1)
  expect(await car.count()).toBe(1)
})

/** Comments on used things come from elsewhere: this app has no field for them. */
async function commentOnBicycle(username: string, content: string) {
  // The calls hang together: the login yields a token, the token goes out as a bearer header to
  // get a key, and the key travels in the body of the comment. The first and last calls are sent
  // with an empty token.
  const post = async (path: string, body: object, token = '') => {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` }
    const request = { method: 'POST', headers, body: JSON.stringify(body) }
    return (await fetch(app.address + path, request)).json() as Promise<Record<string, string>>
  }
  const login = { username, password: 'kelmo123' }
  const { token } = await post('cloud/account/login', login)
  const { key } = await post('cloud/qm-auth-co/syncSession', {}, token)
  await post('v1/items/items_consult_add', { params: { items_id: 1001, content }, key })
}

test('notices lead to what they tell of; one is reported, a neighbour blocked', async () => {
  await commentOnBicycle('haneul', '저 살게요!')
  const { page, button } = await phoneOf('xiaomei', '/pages/message/message')
  // parseInt takes the leading digits: '5消息' gives 5. With no number in front it gives NaN.
  const waiting = async () =>
    parseInt((await page.getByRole('navigation').getByText('消息').textContent()) ?? '')
  await button(/互动消息.*저 살게요/).waitFor()
  const before = await waiting()
  await button(/互动消息.*저 살게요/).tap()

  const notices = page.getByRole('listitem')
  const about = (text: string) => notices.filter({ hasText: text })
  await about('저 살게요').getByRole('button', { name: '查看商品' }).tap()
  await page.getByRole('heading', { name: /带车筐的自行车/ }).waitFor()
  await page.goBack()

  // A keyboard's way to what fingers find behind a swipe
  const act = async (text: string, name: string) => {
    const action = about(text).getByRole('button', { name })
    await action.focus()
    await action.click()
  }
  await act('고양이 사료', '举报')
  await button('垃圾广告').click()
  await expect.poll(() => about('고양이 사료').count()).toBe(0)
  await act('老李家', '屏蔽')
  await page.getByRole('dialog').getByRole('button', { name: '屏蔽' }).click()
  await expect.poll(() => about('老李家').count()).toBe(0)
  // Nobody acted on this notice itself; it has to go with the block just made.
  await expect.poll(() => about('后座能坐小孩吗').count()).toBe(0)

  await page.goBack()
  // Measured against the earlier count, so the starting number doesn't matter: 5 has to become 2.
  await expect.poll(waiting).toBe(before - 3)
})
