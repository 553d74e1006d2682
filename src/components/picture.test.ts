// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { createTestPlatform } from '../../tests/support/platform'
import Picture from './Picture.vue'

test('a lost picture is asked for again, but not without end, and what stands in stays until then', async () => {
  createTestPlatform()
  // Faked before the mount, so that timers set from then on run on this clock.
  vi.useFakeTimers()
  const place = document.createElement('div')
  const app = createApp(Picture, { src: 'https://kelmo.test/sofa.jpg' })
  app.mount(place)
  const standsIn = () => place.querySelector('.missing') !== null
  async function answer(event: 'load' | 'error') {
    const picture = place.querySelector('img')
    picture?.dispatchEvent(new Event(event))
    await vi.advanceTimersByTimeAsync(10_000)
    // False once no `img` is left, which is how the count below notices that the asking has ended.
    return picture !== null
  }

  await answer('error')
  expect(standsIn()).toBe(true)
  expect(await answer('load')).toBe(true)
  expect(standsIn()).toBe(false)

  // A hundred failures in a row must find more than 2 and fewer than 10 pictures.
  let asked = 0
  for (let step = 0; step < 100; step += 1) asked += Number(await answer('error'))
  expect(asked).toBeGreaterThan(2)
  expect(asked).toBeLessThan(10)
  app.unmount()
})
