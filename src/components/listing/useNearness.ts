import { inject, onBeforeUnmount, onMounted, provide, ref, type InjectionKey, type Ref } from 'vue'

/** In points: a quick finger mustn't overtake the drawing. */
const AHEAD = 800
const FRAME_MS = 16
/** A guess, in points. */
const NOT_DRAWN_YET = 580

interface Drawing {
  watch(block: HTMLElement, onChange: (near: boolean) => void): void
  forget(block: HTMLElement): void
  /** Tells the block that it is near, in one of the next frames. */
  drawSoon(block: HTMLElement): void
}

const drawingKey: InjectionKey<Drawing> = Symbol('drawing')

/** In a hidden page or tab nothing is near: its blocks stay drawn, so that it is there at once. */
const isShown = (scroller: Element): boolean =>
  scroller.checkVisibility?.({ visibilityProperty: true }) ?? scroller.clientHeight > 0

/** A list lets its blocks know when they come near the screen and when they leave it. */
export function provideNearness(list: Readonly<Ref<HTMLElement | null>>) {
  const listeners = new Map<Element, (near: boolean) => void>()
  const coming = new Set<Element>()
  let observer: IntersectionObserver | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  function drawNext() {
    const [block] = coming
    timer = coming.size > 1 ? setTimeout(drawNext, FRAME_MS) : undefined
    if (!block) return
    coming.delete(block)
    listeners.get(block)?.(true)
  }

  /** One block a frame, so that no frame comes late. */
  function drawSoon(block: Element) {
    coming.add(block)
    timer ??= setTimeout(drawNext)
  }

  function onMoved(entries: IntersectionObserverEntry[]) {
    const scroller = observer?.root
    const isVisible = scroller instanceof Element && isShown(scroller)
    for (const { target, isIntersecting } of entries) {
      if (isIntersecting) drawSoon(target)
      else if (isVisible && !coming.delete(target)) listeners.get(target)?.(false)
    }
  }

  onMounted(() => {
    const root = list.value?.closest('.scroll-list')
    observer = new IntersectionObserver(onMoved, { root, rootMargin: `${AHEAD}px 0px` })
    for (const block of listeners.keys()) observer.observe(block)
  })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    observer?.disconnect()
  })

  provide(drawingKey, {
    watch(block, onChange) {
      listeners.set(block, onChange)
      observer?.observe(block)
    },
    forget(block) {
      listeners.delete(block)
      coming.delete(block)
      observer?.unobserve(block)
    },
    drawSoon,
  })
}

/** Whether this block of a list is to be drawn, and the height that it leaves behind when it isn't. */
export function useNearness(block: Readonly<Ref<HTMLElement | null>>, atFirst: boolean) {
  const drawing = inject(drawingKey)
  const isNear = ref(atFirst)
  const height = ref(NOT_DRAWN_YET)

  function leave() {
    if (!isNear.value || !block.value) return
    height.value = block.value.offsetHeight
    isNear.value = false
  }

  onMounted(() => {
    const element = block.value
    if (!element) return
    drawing?.watch(element, (near) => {
      if (near) isNear.value = true
      // Whoever goes through the cards by keyboard finds their place again.
      else if (!element.contains(document.activeElement)) leave()
    })
  })
  onBeforeUnmount(() => block.value && drawing?.forget(block.value))

  return {
    isNear,
    height,
    /** Empties the block for a frame or more. */
    drawAnew() {
      if (!isNear.value || !block.value) return
      leave()
      drawing?.drawSoon(block.value)
    },
  }
}
