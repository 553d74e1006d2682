import { nextTick } from 'vue'
import { platform } from '~/platform/current'

/** In points. So near to its top, a list shows what is new. */
const TOP = 24

/** Of several cards, the middle one tells how they move: one of them may have gone to the top. */
export const middleOf = (ways: number[]): number =>
  ways.sort((one, other) => one - other)[(ways.length - 1) >> 1] ?? 0

/**
 * Called before a list's cards change: those that somebody reads stay where they are, and the list
 * scrolls along. Some browsers do that by themselves, but not at the head of a list, and iPhones never.
 */
export async function keepPlace(list: HTMLElement) {
  const scroller = list.closest('.scroll-list')
  if (!scroller) return
  const { top, bottom } = scroller.getBoundingClientRect()
  const middle = (top + bottom) / 2
  const inSight = [...list.querySelectorAll('.block > *')].flatMap((card) => {
    const place = card.getBoundingClientRect()
    return place.bottom > top && place.top < bottom ? { card, top: place.top } : []
  })
  // A list that begins further down isn't what is read. But whoever has just tapped a card taps there
  // again, wherever it lies.
  const isRead =
    (scroller.scrollTop > TOP && list.getBoundingClientRect().top < middle) ||
    list.querySelector('[aria-busy="true"]') !== null

  await nextTick()
  const ways = inSight.map(({ card, top }) =>
    card.isConnected ? card.getBoundingClientRect().top - top : 0,
  )
  const [first = 0] = ways
  const most = middleOf(ways)
  if (Math.abs(most) < 1) return
  // Where the first one stays, something in sight has come, gone or grown: nobody loses their place.
  if (isRead && first * most > 0) scroller.scrollTop += first
  // Whoever has gone on to another page, to a sheet above this one or to a question, loses no tap.
  const isCovered = scroller.closest('[inert]') ?? document.querySelector('dialog[open]')
  if (!isCovered) platform().feedback.holdTaps()
}
