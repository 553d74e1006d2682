/*
 * Follows a guest through the login into a chat about an item, then through a message whose
 * sending fails and is repeated. Text goes in partly through fill() and partly through compose(),
 * and both parts must arrive as one message.
 */
import { expect, test } from 'vitest'
import { compose, logIn, serveApp } from '../support/browser'

const app = await serveApp()

test('a guest logs in, asks about a sofa, and sends again what got lost', async () => {
  const item = 'trade_item_id=1002&trade_item_title=沙发&trade_item_price=1280'
  const page = await app.openPhone(`#/pages/chat/chat?user_id=u-haneul&chat_title=하늘&${item}`)
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await logIn(page, 'xiaomei')

  await page.getByText('先打个招呼吧').waitFor()
  const field = page.getByRole('textbox', { name: '消息' })
  await field.fill('你好，')
  await compose(page, '还在吗')
  await field.press('Enter')
  await page.getByRole('log').getByText('아직 있어요').waitFor()
  await page.getByRole('log').getByText('你好，还在吗').waitFor()

  // Set before the send, since it is meant for the next chat/send; the message then stays behind
  // with a button to send it again.
  await app.next({ action: 'chat/send', drop: true })
  await field.fill('那我')
  await compose(page, '七点到')
  await button('发送').click()
  expect(await field.inputValue()).toBe('')
  await button(/重发/).click()
  await expect.poll(() => button(/重发/).count()).toBe(0)

  // Reloading drops what the page held in memory, so the resent message has to be loaded again to
  // be found.
  await page.reload()
  await page.getByRole('log').getByText('那我七点到').waitFor()
  await button(/沙发.*1,280/).click()
  await expect.poll(() => page.url()).toContain('/pages/home/detail/detail?id=1002')
})
