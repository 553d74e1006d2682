// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { spareNewPages } from './secondTap'

const heard: string[] = []
beforeAll(spareNewPages)
beforeEach(() => {
  heard.length = 0
  document.body.innerHTML = ['list', 'detail']
    .map((id) => `<div class="page-body"><button id="${id}"></button></div>`)
    .join('')
  for (const button of document.querySelectorAll('button')) {
    button.addEventListener('click', () => heard.push(button.id))
  }
})

function tap(id: string, clientX: number, detail = 1) {
  const tapped = { bubbles: true, clientX, clientY: 300, detail }
  document.getElementById(id)?.dispatchEvent(new MouseEvent('click', tapped))
}

test('the second half of a double tap does nothing on the page that the first has opened', () => {
  tap('list', 100)
  tap('detail', 104, 2)
  tap('detail', 98, 3)
  expect(heard).toEqual(['list'])
})

test('quick taps elsewhere, on the same page or from a keyboard all count', () => {
  tap('list', 300)
  tap('list', 300)
  tap('detail', 200)
  tap('list', 0, 0)
  tap('detail', 0, 0)
  expect(heard).toEqual(['list', 'list', 'detail', 'list', 'detail'])
})
