/*
 * Checks which slide `useHero` lets play, with a film, a picture and a film as slides. `openHero`
 * runs it inside a test page and hands out the refs that the tests turn: the slide in view, the
 * cover within the page, and another page on top.
 */
import { expect, test } from 'vitest'
import { nextTick, ref } from 'vue'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { useHero, type HeroSlide } from './useHero'

const video: HeroSlide = { type: 'video', sources: ['https://a.example/1.mp4'], poster: '' }
const image: HeroSlide = { type: 'image', url: 'https://a.example/1.jpg' }

function openHero(autoplay: boolean) {
  const index = ref(0)
  const covered = ref(false)
  const slides = [video, image, video]
  const { cover, state } = openTestPage(() =>
    useHero(() => ({ slides, autoplay, covered: covered.value }), index),
  )
  return { index, covered, cover, ...state }
}

test('one video plays: that of the slide in view, on the page on top', () => {
  createTestPlatform()
  const { index, covered, cover, playing } = openHero(true)
  const places = [0, 1, 2].map((place) => {
    index.value = place
    return playing.value
  })
  expect(places).toEqual([0, -1, 2])
  covered.value = true
  expect(playing.value).toBe(-1)
  covered.value = false
  cover()
  expect(playing.value).toBe(-1)
  cover(false)
  expect(playing.value).toBe(2)
})

test('a video that waits for a tap waits for it again after the way back', async () => {
  const phone = createTestPlatform()
  const { index, playing, open } = openHero(false)
  expect(playing.value).toBe(-1)
  open(0)
  expect(playing.value).toBe(0)
  index.value = 1
  // Lets the watcher that stops the video run. If `index` went to 1 and back to 0 within one tick,
  // the watcher would see no change and the video would play on.
  await nextTick()
  open(1)
  expect(phone.seen).toEqual(['view 1 pictures at 0'])
  index.value = 0
  expect(playing.value).toBe(-1)
})
