import { expect, it } from 'vitest'
import { createPageContext } from './page'

it('gives a back press to the newest listener that uses it, and to no other', () => {
  const page = createPageContext({ id: 1, route: 'pages/test', query: {} })
  const heard: string[] = []
  page.on('backPress', () => heard.push('page') > 0)
  page.on('backPress', () => heard.push('sheet') > 0)
  page.on('backPress', () => void heard.push('closed sheet'))
  expect([page.pressBack('system'), heard]).toEqual([true, ['closed sheet', 'sheet']])
})
