/*
 * Checks how stored references to pictures, videos and files become full addresses under the test
 * host. Tables pair an input with the address it must give, one table for each resolver, since the
 * folder put in front of a bare path differs between them. The last tests cover the collectors,
 * which run their entries through the same resolvers and drop empty and repeated results.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import {
  collectImageUrls,
  collectMediaUrls,
  normalizeMessageMediaUrl,
  resizeImageUrl,
  resolveAvatar,
  resolveAvatarUrl,
  resolveMediaUrl,
  resolveUploadUrl,
} from './media'

const root = 'http://kelmo.test'

// The resolvers ask for the API base at each call, so a platform has to exist before any of them
// runs. `void` keeps the platform from becoming the hook's return value.
beforeEach(() => void createTestPlatform())

describe('addresses', () => {
  // With its backslash turned, "avatar\me.png" already names its folder, so no second "avatar/" is
  // added. The number 0 counts as no reference.
  it.each([
    ['/me.png', `${root}/data/upload/avatar/me.png`],
    ['avatar\\me.png', `${root}/data/upload/avatar/me.png`],
    ['common/me.png', `${root}/data/upload/common/me.png`],
    ['data/upload/x/me.png', `${root}/data/upload/x/me.png`],
    [{ url: 'https://a.example/me.png?a=1&amp;b=2' }, 'https://a.example/me.png?a=1&b=2'],
    ['blob:http://x/1', 'blob:http://x/1'],
    [0, ''],
  ])('finds the avatar %o', (value, address) => {
    expect(resolveAvatarUrl(value)).toBe(address)
  })

  // A leading "/store/" gains "/data/upload" in front, while "/data/upload/" gains only the host.
  // In the record, `name` isn't among the media fields, so `cover` is used.
  it.each([
    ['a.jpg', `${root}/data/upload/store/a.jpg`],
    ['store/1/a.jpg', `${root}/data/upload/store/1/a.jpg`],
    ['/store/1/a.jpg', `${root}/data/upload/store/1/a.jpg`],
    ['/data/upload/a.jpg', `${root}/data/upload/a.jpg`],
    [{ name: 'x', cover: 'store/a.jpg' }, `${root}/data/upload/store/a.jpg`],
  ])('finds the media file %o', (value, address) => {
    expect(resolveMediaUrl(value)).toBe(address)
  })

  // The folder is found in any case but kept as written. "shop/a.jpg" gets only the host here;
  // `resolveMediaUrl` would put it under "data/upload/store/".
  it.each([
    ['', ''],
    ['https://old.example/Data/Upload/shop/a.jpg', `${root}/Data/Upload/shop/a.jpg`],
    ['https://other.example/a.jpg', 'https://other.example/a.jpg'],
    ['shop/a.jpg', `${root}/shop/a.jpg`],
    ['/data/upload/a.jpg', `${root}/data/upload/a.jpg`],
  ])('finds the upload %o', (value, address) => {
    expect(resolveUploadUrl(value)).toBe(address)
  })
})

it.each([
  [{ avatar: 'me.png' }, true],
  [{ avatar: 'me.png', has_avatar: 0 }, false],
  [{ avatar: 'me.png', avatar_is_default: '1' }, false],
  [{ avatar: 'https://a.example/static/logo.png' }, false],
  [null, false],
])('tells a picture of its own from a default one: %o', (record, hasAvatar) => {
  const resolved = resolveAvatar(record)
  expect(resolved.hasAvatar).toBe(hasAvatar)
  expect(resolved.avatar !== '').toBe(hasAvatar)
})

// What follows the width, such as ".jpg?v=1" or ".JPG", is carried over unchanged. Only the two
// known folders are resized, and "/store/items/" only upwards.
it.each([
  ['/data/upload/common/a_240.jpg?v=1', true, '/data/upload/common/a_1280.jpg?v=1'],
  ['/data/upload/common/a_1280.JPG', false, '/data/upload/common/a_360.JPG'],
  ['/store/items/a_60.webp', true, '/store/items/a_1280.webp'],
  ['/store/items/a_1280.webp', false, '/store/items/a_1280.webp'],
  ['/else/a_60.png', true, '/else/a_60.png'],
])('gives the picture %s in the wanted size (large: %s)', (path, large, resized) => {
  expect(resizeImageUrl(root + path, large)).toBe(root + resized)
})

it.each([
  ['//cdn.example/a.jpg', 'https://cdn.example/a.jpg'],
  [{ value: { path: '/files/a.jpg' } }, `${root}/files/a.jpg`],
  ['store/a&amp;b.jpg', `${root}/data/upload/store/a&b.jpg`],
])('finds the cover %o of a chat', (value, address) => {
  expect(normalizeMessageMediaUrl(value)).toBe(address)
})

it('collects distinct pictures and leaves out what is none', () => {
  const [a, b] = [`${root}/a.jpg`, `${root}/b.png`]
  // The first two entries give the same address and the PDF gives an empty one, so two of four
  // remain.
  expect(collectImageUrls([{ _mid: a }, a, { url: `${root}/doc.pdf` }, b], '', false)).toEqual([
    a,
    b,
  ])
  expect(collectImageUrls(`${a}, ${b}`, '', true)).toEqual([a, b])
  expect(collectImageUrls('', b, true)).toEqual([b])
  // An empty list is still truthy, so it counts as an answer and the fallback isn't used; the
  // empty text above does fall back.
  expect(collectImageUrls([], b, true)).toEqual([])
})

it('collects media from any mix of forms', () => {
  // The JSON text is parsed, the comma text split, and the record without a media field of its own
  // walked by its values. "b.mp4" comes twice and keeps its first place.
  const found = collectMediaUrls('["a.mp4","b.mp4"]', 'b.mp4,c.mp4', { first: { path: 'd.mp4' } })
  expect(found).toEqual(['a', 'b', 'c', 'd'].map((name) => `${root}/data/upload/store/${name}.mp4`))
})
