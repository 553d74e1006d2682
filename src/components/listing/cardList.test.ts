// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import CardList from './CardList.vue'

vi.stubGlobal(
  'IntersectionObserver',
  class {
    constructor(private tell: (entries: object[]) => void) {}
    observe = (target: Element) => this.tell([{ target, isIntersecting: true }])
    unobserve() {}
    disconnect() {}
  },
)

test.each([
  { all: 'abcdefg', read: 'abcdef', changes: '1abcdefg 21abcdefg g21abcdef 43g21abcdef' },
  { all: 'abcdefghijkl', read: 'efghij', changes: 'acdefghijkl cadefghijkl defghijkl 21defghijkl' },
])('cards that come, go or move in $all leave $read drawn', async ({ all, read, changes }) => {
  const isRead = ({ textContent }: Element) => [...read].some((card) => textContent.includes(card))
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    return new DOMRect(0, isRead(this) ? 0 : -1)
  })
  const cards = ref([...all])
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
  await vi.waitFor(() => expect(shown()).toEqual([...all]))

  const kept = rows().filter(isRead)
  for (const next of changes.split(' ')) {
    cards.value = [...next]
    await nextTick()
    const lost = kept.filter((row) => !place.contains(row))
    expect(lost.map(({ textContent }) => textContent)).toEqual([])
    await vi.waitFor(() => expect(shown()).toEqual([...next]))
  }
  app.unmount()
  vi.restoreAllMocks()
})
