/*
 * Opens a member's list of things, changes its kind twice and follows one entry to its own page.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test("a member's things: another kind, its second page, and one of them", async () => {
  const page = await app.openPhone('#/pages/home/member/list?memberId=102')
  const entries = page.getByRole('listitem')
  const tab = (name: RegExp) => page.getByRole('button', { name })

  await tab(/^社区 13/).tap()
  await expect.poll(() => entries.count()).toBeGreaterThan(1)
  // Bringing the last entry into view makes the list load on, until the 13 that the tab names are
  // there.
  await entries.last().scrollIntoViewIfNeeded()
  await expect.poll(() => entries.count()).toBe(13)

  await tab(/^二手车/).tap()
  await expect.poll(() => entries.count()).toBe(1)
  // Read before the tap, while the entry is still on the page.
  const title = (await entries.locator('.title').textContent()) ?? ''
  await entries.getByRole('button').tap()
  await page.getByRole('heading', { name: title }).waitFor()
  expect(page.url()).toContain('/pages/home/detail/detail?id=1102')
})
