/*
 * Builds the slides for an item's pictures and video: one video entry at most, holding all its
 * playable sources, then the non-blank pictures in order, the first of which is also the poster.
 */
import type { HeroSlide } from '~/components/hero/useHero'
import type { PageItem } from '~/data/usedGoods/pageItem'
import { videoSourceList } from '~/data/videoSources'

/** The video, if one can be played, and then the pictures. */
export function itemSlides(item: Pick<PageItem, 'videos' | 'images'>): HeroSlide[] {
  const sources = videoSourceList(item)
  const images = item.images.map((url) => url.trim()).filter(Boolean)
  const video: HeroSlide = { type: 'video', sources, poster: images[0] ?? '' }
  return [
    ...(sources.length ? [video] : []),
    ...images.map((url): HeroSlide => ({ type: 'image', url })),
  ]
}
