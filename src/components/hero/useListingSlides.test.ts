/*
 * Checks which slides a listing gives, and what is left once some of them fail to load.
 */
import { expect, test } from 'vitest'
import { useListingSlides } from './useListingSlides'

const media = (videoSources: string[], images: string[], cover = '') => ({
  videoSources,
  images,
  cover,
})

test.each([
  [media(['v.mp4'], ['a.jpg', ' ', 'b.jpg'], 'c.jpg'), 'video v.mp4, image a.jpg, image b.jpg'],
  [media([], ['img/Placeholder.png', 'no_image.png'], 'c.jpg'), 'image c.jpg'],
  [media(['blank.mp4'], ['no-image.png'], 'default.png'), ''],
  [undefined, ''],
])('%j shows as "%s"', (listing, shown) => {
  const { slides } = useListingSlides(() => listing)
  const told = slides.value.map((slide) =>
    slide.type === 'image' ? `image ${slide.url}` : `video ${slide.sources.join()}`,
  )
  expect(told.join(', ')).toBe(shown)
})

test('what fails to load is gone, and the cover stands in', () => {
  const { slides, drop } = useListingSlides(() => media(['v.mp4'], ['a.jpg'], 'c.jpg'))
  // The loop walks the list as it was at the start; each `drop` makes `slides` compute a new one.
  for (const slide of slides.value) drop(slide)
  expect(slides.value).toEqual([{ type: 'image', url: 'c.jpg' }])
})
