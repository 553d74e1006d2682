// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type Ref } from 'vue'
import { platform } from '~/platform/current'
import CardList from './CardList.vue'

// Reports each observed element as in view at once, so what waits to be seen gets drawn without
// real scrolling.
vi.stubGlobal(
  'IntersectionObserver',
  class {
    constructor(private tell: (entries: object[]) => void) {}
    observe = (target: Element) => this.tell([{ target, isIntersecting: true }])
    unobserve() {}
    disconnect() {}
  },
)

/**
 * Keys ignore case, so `c` and `C` are the same card with new content, not one card gone and
 * another come. The card named by `tapped` is drawn as busy.
 */
function showCards(place: Element, cards: Ref<string[]>, tapped = '') {
  const app = createApp(() =>
    h(
      CardList<string>,
      { cards: cards.value, keyOf: (card) => card.toLowerCase(), live: true },
      { default: ({ card }: { card: string }) => h('li', { 'aria-busy': card === tapped }, card) },
    ),
  )
  app.mount(place)
  return app
}

// Each letter is a card. `changes` holds the lists that follow one another, `read` the cards in
// view, and `stays` those whose elements must survive, which are the read ones unless given.
test.each([
  { all: 'abcdefg', read: 'abcdef', changes: '1abcdefg 21abcdefg g21abcdef 43g21abcdef' },
  { all: 'abcdefghijkl', read: 'efghij', changes: 'acdefghijkl cadefghijkl defghijkl 21defghijkl' },
  // Else browsers that hold on to a place themselves move down what stands above the gap.
  { all: 'abcdefghijkl', read: 'efghijkl', stays: 'abcdef', changes: 'abcdefhijkl' },
])('changes from $all to $changes leave drawn what is read', async ({ all, read, ...given }) => {
  const { stays = read, changes } = given
  const holds = (cards: string) => (element: Element) =>
    [...cards].some((card) => element.textContent.includes(card))
  const isRead = holds(read)
  // An element with a read card in it starts at 0; the others lie just above the view, at -1. A
  // group counts as read as soon as one of its cards is.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    return new DOMRect(0, isRead(this) ? 0 : -1)
  })
  const cards = ref([...all])
  const place = document.createElement('div')
  const app = showCards(place, cards)
  const rows = () => [...place.querySelectorAll('li')]
  const shown = () => rows().map(({ textContent }) => textContent)
  await vi.waitFor(() => expect(shown()).toEqual([...all]))

  const kept = rows().filter(holds(stays))
  for (const next of changes.split(' ')) {
    cards.value = [...next]
    await nextTick()
    // Compares the elements themselves, right after the drawing. A card that was taken out and
    // drawn anew would show the same text and go unnoticed in the check below.
    const lost = kept.filter((row) => !place.contains(row))
    expect(lost.map(({ textContent }) => textContent)).toEqual([])
    await vi.waitFor(() => expect(shown()).toEqual([...next]))
  }
  app.unmount()
  vi.restoreAllMocks()
})

const all = 'abcdefghijklmnop'
// `from` and `ends` are the scroll positions before and after. Two new cards of 100 above what is
// read turn 400 into 600; the loss of `c`, already scrolled past, turns 700 into 600.
test.each([
  { what: 'two come in above', from: 400, to: `xy${all}`, ends: 600 },
  { what: 'two come in above the first one', from: 30, to: `xy${all}`, ends: 230 },
  { what: 'two come in at the top, which shows what is new', from: 20, to: `xy${all}`, ends: 20 },
  {
    what: 'two come in above a tapped one at the top',
    from: 0,
    tapped: 'a',
    to: `xy${all}`,
    ends: 200,
  },
  { what: 'two come in below what is read', from: 30, head: 400, to: `xy${all}`, ends: 30 },
  { what: 'two come in below another page', from: 400, covered: 'page', to: `xy${all}`, ends: 600 },
  { what: 'two come in below a question', from: 400, covered: 'dialog', to: `xy${all}`, ends: 600 },
  { what: 'one above moves to the top', from: 700, to: 'cabdefghijklmnop', ends: 700, still: true },
  { what: 'one above goes', from: 700, to: 'abdefghijklmnop', ends: 600 },
  { what: 'one in sight goes', from: 400, to: 'abcdfghijklmnop', ends: 400 },
  { what: 'the first one in sight grows', from: 400, to: 'abCdefghijklmnop', ends: 400 },
])('what is read stays where it is when $what', async ({ from, to, ends, ...given }) => {
  const { head = 200, tapped, covered = '', still = false } = given
  const scroller = document.createElement('div')
  scroller.className = 'scroll-list'
  scroller.toggleAttribute('inert', covered === 'page')
  document.body.replaceChildren(scroller)
  if (covered === 'dialog') document.body.insertAdjacentHTML('beforeend', '<dialog open></dialog>')
  const rows = () => [...scroller.querySelectorAll('li')]
  // Each card is 100 points high, with a capital 160; something else stands above the list.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    if (this === scroller) return new DOMRect(0, 0, 390, 600)
    const own = rows().filter((row) => this.contains(row))
    const above = rows().slice(0, rows().indexOf(own[0]!))
    const heightOf = (some: Element[]) =>
      some.reduce((sum, { textContent }) => sum + (/[A-Z]/.test(textContent) ? 160 : 100), 0)
    // At 400 with a head of 200, `c` has two cards above it and starts at 200 + 200 - 400 = 0, the
    // upper edge of the view.
    return new DOMRect(0, head + heightOf(above) - scroller.scrollTop, 390, heightOf(own))
  })
  const holdTaps = vi.spyOn(platform().feedback, 'holdTaps')
  const cards = ref([...all])
  const app = showCards(scroller, cards, tapped)
  await vi.waitFor(() => expect(rows()).toHaveLength(all.length))

  scroller.scrollTop = from
  cards.value = [...to]
  // The position is read two ticks after the change, so that work queued while the list was drawn
  // has had its turn too.
  await nextTick()
  await nextTick()
  expect(scroller.scrollTop).toBe(ends)
  // Taps are held once even where the position stays, as when a card in sight goes. Under a page
  // or a dialog, or when a card only moves above the view, they aren't held.
  expect(holdTaps).toHaveBeenCalledTimes(covered || still ? 0 : 1)
  app.unmount()
  // The measuring is replaced on the shared prototype; left in place, it would reach into the next
  // case with this one's scroller.
  vi.restoreAllMocks()
})
