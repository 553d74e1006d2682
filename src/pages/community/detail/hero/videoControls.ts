import { computed, ref } from 'vue'
import { toast } from '~/platform/feedback'
import { onPageUnload } from '~/platform/page'
import { word } from '../words'

/** What a player must be able to do: `VideoPlayer` can. */
interface Player {
  play(): void
  pause(): void
  seek(seconds: number): void
}

/** Times in seconds, everything that waits in milliseconds. */
const STEP = 10
const SAME_TAP_MS = 260
const LINE_MS = 2600
/** A player that has given up may still recover: nobody reads of it at once. */
const PATIENCE_MS = 4200
/** A browser that allows no sound without a tap stops the video as soon as it gets one. */
const REFUSAL_MS = 1000

/** A tap on the left or right edge moves the video, one between them stops it or lets it go on. */
function tapZone(place: number): -1 | 0 | 1 {
  if (place <= 0.28) return -1
  return place >= 0.72 ? 1 : 0
}

/**
 * A video without controls of its own: taps do it all. Until its first picture it is covered and
 * silent. `handlers` are for the events of a `VideoPlayer`.
 */
export function useVideoControls(player: () => Player | null | undefined) {
  const isCovered = ref(true)
  const isMuted = ref(true)
  /** It plays, or is on its way to. */
  const isWanted = ref(true)
  const lineShows = ref(false)
  const current = ref(0)
  const duration = ref(0)
  let lastTap = { zone: 0, at: 0 }
  let soundSince = 0
  let hideLine: ReturnType<typeof setTimeout> | undefined
  let giveUp: ReturnType<typeof setTimeout> | undefined

  function showLine(pinned = false) {
    clearTimeout(hideLine)
    lineShows.value = true
    if (!pinned) hideLine = setTimeout(() => (lineShows.value = false), LINE_MS)
  }

  function hasRecovered() {
    clearTimeout(giveUp)
  }

  function stop() {
    clearTimeout(hideLine)
    hasRecovered()
  }
  onPageUnload(stop)

  function seekBy(seconds: number) {
    const end = duration.value || Infinity
    current.value = Math.min(end, Math.max(0, current.value + seconds))
    player()?.seek(current.value)
    showLine()
  }

  function toggle() {
    isWanted.value = !isWanted.value
    if (isWanted.value) player()?.play()
    else player()?.pause()
    showLine(!isWanted.value)
  }

  return {
    isCovered,
    isMuted,
    isWanted,
    lineShows,
    /** 0 to 1. */
    progress: computed(() =>
      duration.value > 0 ? Math.min(1, Math.max(0, current.value / duration.value)) : 0,
    ),
    stop,

    /** `place` is that of the finger between the left edge, 0, and the right one, 1. */
    tap(place: number) {
      const zone = tapZone(place)
      const now = Date.now()
      if (zone === lastTap.zone && now - lastTap.at < SAME_TAP_MS) return
      lastTap = { zone, at: now }
      // Whoever taps may hear it.
      if (!isCovered.value) isMuted.value = false
      if (zone) seekBy(zone * STEP)
      else toggle()
    },

    handlers: {
      metadata(length: number) {
        duration.value = length
      },
      data: hasRecovered,
      canPlay: hasRecovered,
      playing() {
        hasRecovered()
        isWanted.value = true
      },
      time(at: number, length: number) {
        duration.value = length || duration.value
        current.value = at
        if (at <= 0 || !isCovered.value) return
        hasRecovered()
        isCovered.value = false
        isMuted.value = false
        soundSince = Date.now()
      },
      pause() {
        if (!isWanted.value) return
        if (Date.now() - soundSince < REFUSAL_MS && !isMuted.value) {
          isMuted.value = true
          player()?.play()
        } else {
          isWanted.value = false
        }
      },
      error(_failed: string, next: string | undefined) {
        hasRecovered()
        isCovered.value = true
        current.value = duration.value = 0
        if (next) return
        isWanted.value = false
        giveUp = setTimeout(() => toast(word('videoFailed')), PATIENCE_MS)
      },
    },
  }
}
