import type { Travel } from './touch'

/** 0 to count - 1, also for places left of the first one. */
export const slideAt = (place: number, count: number): number =>
  count > 0 ? ((place % count) + count) % count : 0

/**
 * Where a slide stands. In a circle it comes to whichever side of the current place is nearer; of two
 * slides, the other one stands on the side that the finger opens.
 */
export function placeOfSlide(
  slide: number,
  { count, place, circular, towards }: Readonly<Ring>,
): number {
  if (!circular) return slide
  const ahead = slideAt(slide - place, count)
  if (ahead * 2 === count) return place + (towards < 0 ? -ahead : ahead)
  return place + (ahead * 2 > count ? ahead - count : ahead)
}

export interface Ring {
  count: number
  /** The place in the middle of the screen. It counts on beyond the last slide, and below 0. */
  place: number
  circular: boolean
  towards: number
}

/** The step that a finger meant when it let go: far enough, or a quick flick. */
export function slideStep({ dx, ms }: Travel, width: number): -1 | 0 | 1 {
  const counts = Math.abs(dx) > width / 4 || (ms < 300 && Math.abs(dx) > 24)
  if (!counts) return 0
  return dx < 0 ? 1 : -1
}
