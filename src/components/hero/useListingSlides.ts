import { computed, shallowReactive } from 'vue'
import type { HeroSlide } from './useHero'

interface ListingMedia {
  videoSources: readonly string[]
  images: readonly string[]
  cover?: string
}

/** Pictures that only say that there is none. */
const saysNone = (address: string): boolean =>
  /default|placeholder|blank|empty|no[_-]?image/i.test(address)

/**
 * The videos and pictures of a listing, a slide each. What can't be loaded is gone for as long as the
 * page is open: hand `drop` to the hero's `broken`.
 */
export function useListingSlides(media: () => ListingMedia | undefined, isStandIn = saysNone) {
  const broken = shallowReactive(new Set<string>())
  const usable = (addresses: readonly string[]) =>
    addresses
      .map((address) => address.trim())
      .filter((address) => address && !broken.has(address) && !isStandIn(address))

  const slides = computed<HeroSlide[]>(() => {
    const { videoSources = [], images = [], cover = '' } = media() ?? {}
    const [poster = ''] = usable([...images, cover])
    const all: HeroSlide[] = [
      ...usable(videoSources).map((url) => ({ type: 'video' as const, sources: [url], poster })),
      ...usable(images).map((url) => ({ type: 'image' as const, url })),
    ]
    return all.length ? all : usable([cover]).map((url) => ({ type: 'image', url }))
  })

  return {
    slides,
    drop(slide: HeroSlide) {
      for (const url of slide.type === 'image' ? [slide.url] : slide.sources) broken.add(url)
    },
  }
}
