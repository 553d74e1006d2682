/*
 * Checks how a page's context hands hooks to their handlers: who gets a back press, and what a
 * throwing handler leaves untouched. Each test opens a fresh page on a new test platform.
 */
import { expect, it } from 'vitest'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { usePage } from './page'

function openPage() {
  const { seen } = createTestPlatform()
  return { seen, ...openTestPage(usePage) }
}

it('gives a back press to the newest listener that uses it, and to no other', () => {
  const { page } = openPage()
  const heard: string[] = []
  // `push` answers the new length, so `> 0` is true and uses the press; `void` makes the answer
  // undefined and passes it on.
  page.on('backPress', () => heard.push('page') > 0)
  page.on('backPress', () => heard.push('sheet') > 0)
  page.on('backPress', () => void heard.push('closed sheet'))
  expect([page.pressBack('system'), heard]).toEqual([true, ['closed sheet', 'sheet']])
})

it('runs the other handlers of a hook when one fails', () => {
  const { page } = openPage()
  const heard: string[] = []
  for (const name of ['unload', 'backPress'] as const) {
    page.on(name, () => heard.push(`${name} first`) > 0)
    page.on(name, () => {
      throw new Error('broken')
    })
    page.on(name, () => void heard.push(`${name} last`))
  }
  expect(page.pressBack('bar')).toBe(true)
  page.run('unload')
  expect(heard).toEqual(['backPress last', 'backPress first', 'unload first', 'unload last'])
})
