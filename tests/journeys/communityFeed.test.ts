/*
 * Takes a member through the community feed: she narrows the groups to a city, opens a post,
 * swipes to its video, likes, comments and blocks an author. Counts are read from the post while
 * it is open and looked for again on its card, so the two have to agree after going back. Cards
 * are found by their text, and a locator is looked up anew whenever it is used.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a neighbour reads what is new near her, has her say, and blocks somebody', async () => {
  const tab = encodeURIComponent('/pages/community/community')
  const page = await app.openPhone(`#/pages/account/login?returnUrl=${tab}`)
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const cards = (text: string) => page.getByRole('listitem').filter({ hasText: text })
  const snow = cards('첫눈 왔어요')

  await page.getByLabel('账号', { exact: true }).fill('xiaomei')
  await page.getByLabel('密码', { exact: true }).fill('kelmo123')
  await page.getByRole('checkbox').check()
  await button('登录').click()

  // Cafes stand in other cities, too
  await button('同城群').click()
  await cards('안도').or(cards('安图')).first().waitFor()
  await button('地区选择').click()
  await button('延吉').click()
  await button('确定').click()
  await expect.poll(() => cards('安图').count()).toBe(0)
  await button('最新信息').click()

  // Her word on the first snow
  await button(/^첫눈 왔어요/)
    .last()
    .click()
  await page.getByRole('heading', { name: '첫눈 왔어요', level: 1 }).waitFor()
  const swipe = async () => {
    // Asked anew each time: at first the page is still sliding in.
    const { x, y, width, height } = (await button('图片 1').first().boundingBox())!
    await page.mouse.move(x + width * 0.8, y + height / 2)
    await page.mouse.down()
    await page.mouse.move(x + width * 0.2, y + height / 2, { steps: 5 })
    await page.mouse.up()
  }
  const plays = () => page.evaluate(() => Number(document.querySelector('video')?.currentTime) > 0)
  // With no video there, count() is 0 and the poll swipes instead; swipe() yields undefined, which
  // isn't 1, so it tries again 700 ms later. Once the video exists, count() gives 1 and the
  // swiping stops.
  await expect
    .poll(async () => (await page.locator('video').count()) || swipe(), { interval: 700 })
    .toBe(1)
  await expect.poll(plays).toBe(true)

  // She liked it days ago
  const heart = page.getByRole('button', { name: /^点赞 \d+$/, pressed: true })
  const likes = Number((await heart.innerText()).trim())
  await heart.click()
  // With 5 likes at first, her click takes one back and the button reads 点赞 4; this second click
  // restores 5, and the heart matches again because it is pressed.
  await button(`点赞 ${likes - 1}`).click()
  await heart.waitFor()
  const comments = Number(await page.locator('h3 > span').innerText())
  // The field is in view: what is above it stays where it is.
  const place = await heart.boundingBox()
  await page.getByPlaceholder('说点什么吧').fill('언덕길 조심할게요!')
  expect(await heart.boundingBox()).toEqual(place)
  await button('发布').click()
  await cards('언덕길 조심할게요!').waitFor()

  await page.goBack()
  await snow.getByRole('button', { name: `点赞 ${likes}`, pressed: true }).waitFor()
  await snow.getByLabel(`评论 ${comments + 1}`).waitFor()

  // 王师傅 has said enough
  await cards('铁南桥下修路').scrollIntoViewIfNeeded()
  await cards('铁南桥下修路').hover()
  // Pressed without release: holding the card brings up the menu, so the mouse button goes up only
  // after 屏蔽 shows.
  await page.mouse.down()
  await button('屏蔽').waitFor()
  await page.mouse.up()
  await button('屏蔽').click()
  await page.getByRole('dialog').getByRole('button', { name: '屏蔽' }).click()
  await cards('铁南桥下修路').waitFor({ state: 'detached' })
  await snow.waitFor()
})
