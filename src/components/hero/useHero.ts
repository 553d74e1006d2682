import { computed, ref, watch, type Ref } from 'vue'
import { platform } from '~/platform/current'
import { onPageHide, onPageShow } from '~/platform/page'

export interface VideoSlide {
  type: 'video'
  /** The first that the phone can play counts. */
  sources: readonly string[]
  /** May be empty. */
  poster: string
}

export type HeroSlide = { type: 'image'; url: string } | VideoSlide

interface HeroState {
  slides: readonly HeroSlide[]
  autoplay: boolean
  covered: boolean
}

/** One player at most: for the slide in view, on the page on top. */
export function useHero(state: () => HeroState, index: Ref<number>) {
  const onTop = ref(true)
  const started = ref(false)
  const stop = () => void (started.value = false)
  onPageShow(() => void (onTop.value = true))
  onPageHide(() => void (onTop.value = false))

  const current = computed(() => state().slides[index.value])
  watch([onTop, index, () => state().covered], stop)

  /** The place of the slide whose video plays; -1 for none. */
  const playing = computed(() => {
    const isWanted = started.value || state().autoplay
    const isSeen = onTop.value && !state().covered
    return isWanted && isSeen && current.value?.type === 'video' ? index.value : -1
  })

  /** A tap plays the video, and opens a picture in the full size of the screen. */
  function open(slide: number) {
    const { slides } = state()
    if (slides[slide]?.type === 'video') {
      started.value = true
      return
    }
    const pictures = slides.flatMap((each) => (each.type === 'image' ? [each.url] : []))
    const before = slides.slice(0, slide).filter(({ type }) => type === 'image')
    platform().media.viewImages(pictures, before.length)
  }

  return { playing, open }
}
