/*
 * Turns the shown item into one ordered media list and keeps which entry shows and whether its
 * video plays. The list is computed from the getter, so it follows the item by itself. A new item
 * id, a move to another entry and the hiding of the page each stop the video.
 */
import { computed, ref, watch } from 'vue'
import { platform } from '~/platform/current'
import { onPageHide } from '~/platform/page'
import type { FeedItem } from './feedItem'
import { videoSourceList } from './videoUrls'

export type DetailMedia =
  { type: 'video'; sources: string[]; poster: string } | { type: 'image'; url: string }

/** The video, if one can be played, and then the pictures. */
export function detailMedia(item: FeedItem): DetailMedia[] {
  const sources = videoSourceList(item)
  const images = item.images.map((url) => url.trim()).filter(Boolean)
  return [
    ...(sources.length
      ? [{ type: 'video', sources, poster: images[0] ?? '' } satisfies DetailMedia]
      : []),
    ...images.map((url): DetailMedia => ({ type: 'image', url })),
  ]
}

export function useItemMedia(item: () => FeedItem | undefined) {
  const detailMediaList = computed(() => {
    const current = item()
    return current ? detailMedia(current) : []
  })
  const detailMediaIndex = ref(0)
  const videoPlaying = ref(false)
  const stopVideo = () => void (videoPlaying.value = false)

  // Watches the id and not the object: a patched copy of the same item leaves the place and the
  // playback as they are.
  watch(
    () => item()?.id,
    () => {
      detailMediaIndex.value = 0
      stopVideo()
    },
  )
  watch(detailMediaIndex, stopVideo)
  onPageHide(stopVideo)

  /** A tap plays the video, and opens a picture in the full size of the screen. */
  function openMedia(index: number) {
    const { value: list } = detailMediaList
    if (list[index]?.type === 'video') {
      videoPlaying.value = true
      return
    }
    const pictures = list.flatMap((entry) => (entry.type === 'image' ? [entry.url] : []))
    // The viewer gets the pictures alone, so the index shifts by the entries left out: with one
    // video and three pictures, a tap on entry 2 opens picture 1.
    platform().media.viewImages(pictures, index - (list.length - pictures.length))
  }

  return { detailMediaList, detailMediaIndex, videoPlaying, stopVideo, openMedia }
}
