/*
 * Keeps two logged-in phones open side by side: the guest books a table, the host confirms it, and
 * the guest's list has to show the answer without a reload. Both find the booking by tomorrow's
 * date and the hour.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

/**
 * setDate carries over the end of a month, so the 31st plus one becomes the 1st. The Swedish
 * format gives year-month-day in local time.
 */
const tomorrow = () => {
  const day = new Date()
  day.setDate(day.getDate() + 1)
  return day.toLocaleDateString('sv')
}

test('a table is booked on one phone, and the yes of the other appears by itself', async () => {
  const [guest, host] = await Promise.all([
    app.openAs('xiaomei', '/pages/pension/detail?items_id=2001'),
    app.openAs('haneul', '/pages/pension/manage?items_id=2001'),
  ])
  const button = (name: string | RegExp) => guest.getByRole('button', { name })

  await button(/大厅四人桌/).click()
  await button(tomorrow()).click()
  await button(/到店时间/).click()
  // A flick made of bare touch events, from 300 up to 100. They follow one another without a
  // pause, so the wheel is still moving afterwards.
  await guest.getByRole('button', { name: '11点' }).evaluate((target) => {
    for (const [type, clientY] of Object.entries({
      touchstart: 300,
      touchmove: 100,
      touchend: 0,
    })) {
      const touches = [new Touch({ identifier: 0, target, clientX: 0, clientY })]
      target.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
    }
  })
  // The wheel still turns towards its end.
  await button('确认').click()
  await button('到店时间 23:00').click()
  await guest.getByRole('button', { name: '19点' }).dispatchEvent('click')
  await button('确认').click()
  await button(/窗边小桌.*已被预约/).waitFor()
  // Two clicks on top of the one guest it starts with make the 3人 that the host reads below.
  await button('增加').click({ clickCount: 2 })
  await guest.getByRole('checkbox', { name: /四人炭火拼盘/ }).click()
  await button('提交预约').click()

  await expect.poll(() => guest.url()).toContain('/pages/pension/manage?tab=guest')
  const booked = guest.getByRole('listitem').filter({ hasText: `${tomorrow()} 19:00 · 大厅四人桌` })
  await booked.getByText('待确认').waitFor()

  const received = host.getByRole('listitem').filter({ hasText: `${tomorrow()} 19:00 · 3人` })
  await received.getByRole('button', { name: '确认预约' }).click()
  await host.getByRole('textbox', { name: '给顾客的留言' }).fill('留好了，路上慢点')
  await host.getByRole('dialog').getByRole('button', { name: '确认预约' }).click()

  await booked.getByText('已确认').waitFor()
  await booked.getByText('留好了，路上慢点').waitFor()
})
