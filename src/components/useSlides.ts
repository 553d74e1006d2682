import { computed, nextTick, onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { placeOfSlide, slideAt, slideStep } from './slides'
import { followPointer } from './touch'

const CONTROLS = 'a, button:not(:disabled), video'

interface SlideOptions {
  count: number
  circular: boolean
  autoplay: number
  ms: number
  fixed: boolean
}

/** Moves a row of slides by finger, by key, by the clock and for the page. */
export function useSlides(
  track: Readonly<Ref<HTMLElement | null>>,
  index: Ref<number>,
  options: () => SlideOptions,
  onSettle: (index: number) => void,
) {
  const place = ref(index.value)
  const towards = ref(1)
  const count = computed(() => options().count)
  const circular = computed(() => options().circular && count.value > 1)
  const shown = computed(() => slideAt(place.value, count.value))
  const ring = computed(() => ({
    count: count.value,
    place: place.value,
    circular: circular.value,
    towards: towards.value,
  }))
  const still = matchMedia('(prefers-reduced-motion: reduce)')

  /** Straight to the element: a step of the finger redraws no slide. */
  function draw(at: number, offset = 0, ms = 0) {
    if (!track.value) return
    track.value.style.transition = ms ? `transform ${ms}ms ease-out` : 'none'
    track.value.style.transform = `translateX(calc(${-100 * at}% + ${offset}px))`
  }

  let moving: ReturnType<typeof setTimeout> | undefined
  let target = place.value

  function rest(at: number) {
    clearTimeout(moving)
    moving = undefined
    target = place.value = at
    draw(at)
  }

  function settle() {
    const isNew = target !== place.value
    rest(target)
    if (!isNew) return
    index.value = shown.value
    onSettle(shown.value)
  }

  function moveTo(next: number) {
    // Not settled: the page would take the slide on the way for one that it had asked for.
    if (moving !== undefined) rest(target)
    const ms = still.matches ? 0 : options().ms
    target = next
    draw(next, 0, ms)
    moving = setTimeout(settle, ms)
  }

  const isOpen = (next: number) => circular.value || (next >= 0 && next < count.value)

  function step(by: number) {
    if (by) towards.value = by
    moveTo(isOpen(place.value + by) ? place.value + by : place.value)
  }

  let touched = false

  function onDown(event: PointerEvent) {
    if (options().fixed || count.value < 2) return
    let held = false
    const letGo = (by: number) => {
      touched = false
      if (held) step(by)
    }
    const following = followPointer(event, {
      move({ dx, dy }) {
        if (!held) {
          if (Math.hypot(dx, dy) < 10) return
          if (Math.abs(dx) <= Math.abs(dy)) {
            following?.stop()
            return letGo(0)
          }
          following?.take()
          if (moving !== undefined) settle()
          held = true
        }
        towards.value = dx < 0 ? 1 : -1
        draw(place.value, isOpen(place.value + towards.value) ? dx : dx / 4)
      },
      end: (travel) => letGo(slideStep(travel, track.value?.clientWidth ?? 0)),
      cancel: () => letGo(0),
    })
    touched = following !== undefined
  }

  watch(index, (next) => {
    if (next === slideAt(target, count.value)) return
    towards.value = next < shown.value ? -1 : 1
    moveTo(placeOfSlide(next, ring.value))
  })
  // Slides that come or go leave the number of the current one.
  watch(count, (now) => rest(Math.min(index.value, Math.max(0, now - 1))))

  // Only the keyboard's focus goes along: one that a tap has left would hold up the clock.
  watch(shown, async (next) => {
    if (!track.value?.querySelector(':focus-visible')) return
    await nextTick()
    const control = track.value.children[next]?.querySelector<HTMLElement>(CONTROLS)
    control?.focus({ preventScroll: true })
  })

  function onTick() {
    const isUsed = touched || track.value?.matches(':focus-within')
    // Browsers that can't tell move slides on behind other pages, too.
    const isCovered = track.value?.checkVisibility?.({ visibilityProperty: true }) === false
    if (!isCovered && !document.hidden && !isUsed && !still.matches && count.value > 1) step(1)
  }

  let clock: ReturnType<typeof setInterval> | undefined
  watch(
    [() => options().autoplay, place],
    ([ms]) => {
      clearInterval(clock)
      if (ms > 0) clock = setInterval(onTick, ms)
    },
    { immediate: true },
  )

  onMounted(() => draw(place.value))
  onBeforeUnmount(() => {
    clearInterval(clock)
    clearTimeout(moving)
  })

  return { shown, ring, step, onDown }
}
