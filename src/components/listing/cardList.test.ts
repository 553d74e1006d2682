// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import CardList from './CardList.vue'

test('cards that come in above a live list, or move to its top, leave the others drawn', async () => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private tell: (entries: object[]) => void) {}
      observe = (target: Element) => this.tell([{ target, isIntersecting: true }])
      unobserve() {}
      disconnect() {}
    },
  )
  const cards = ref([...'abcdefg'])
  const place = document.createElement('div')
  const app = createApp(() =>
    h(
      CardList<string>,
      { cards: cards.value, keyOf: (card) => card, live: true },
      { default: ({ card }: { card: string }) => h('li', card) },
    ),
  )
  app.mount(place)
  const rows = () => [...place.querySelectorAll('li')]
  const shown = () => rows().map(({ textContent }) => textContent)
  await vi.waitFor(() => expect(shown()).toEqual([...'abcdefg']))

  const read = rows().slice(0, 6)
  for (const next of ['1abcdefg', '21abcdefg', 'g21abcdef', '43g21abcdef']) {
    cards.value = [...next]
    await nextTick()
    const lost = read.filter((row) => !place.contains(row))
    expect(lost.map(({ textContent }) => textContent)).toEqual([])
    await vi.waitFor(() => expect(shown()).toEqual([...next]))
  }
  app.unmount()
  vi.unstubAllGlobals()
})
