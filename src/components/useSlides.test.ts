// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import Carousel from './Carousel.vue'

// Each change of index waits for nextTick, or the watcher would see only the final 1. The next
// change comes before the timer of the last move, so moveTo puts the row at its target without
// settling it. Only the move to 1 runs out, and settled holds one entry.
test('slides that are turned back on their way come to rest where they were last sent', async () => {
  vi.useFakeTimers()
  const index = ref(0)
  const settled: number[] = []
  const app = createApp(() =>
    h(Carousel<string>, {
      items: ['item', 'seller', 'map'],
      index: index.value,
      'onUpdate:index': (next: number) => void (index.value = next),
      onSettle: (slide: number) => void settled.push(slide),
    }),
  )
  app.mount(document.createElement('div'))

  for (const next of [1, 0, 2, 1]) {
    index.value = next
    await nextTick()
  }
  await vi.advanceTimersByTimeAsync(1000)
  expect(settled).toEqual([1])
  expect(index.value).toBe(1)
  app.unmount()
})

test('an arrow key takes the focus to the next slide', async () => {
  vi.useFakeTimers()
  // Stands in the document because only a connected element can take the focus.
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp(() =>
    h(
      Carousel<string>,
      { items: ['first', 'second'] },
      { default: ({ item }: { item: string }) => h('button', item) },
    ),
  )
  app.mount(place)

  const [first] = place.querySelectorAll('button')
  first?.focus()
  first?.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight', bubbles: true }))
  // The focus follows once the move has settled and a tick has passed; the async call lets
  // promises run between timers.
  await vi.advanceTimersByTimeAsync(1000)
  expect(document.activeElement?.textContent).toBe('second')
  app.unmount()
  place.remove()
})
