/*
 * Checks which video addresses are found in a row, which of them the phone can play, and in what
 * form and order they are given. What can be played depends on the device, and the change to https
 * on the stored base address, so each case sets these up on a test platform before it asks.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { collectVideoUrls, videoSourceList } from './videoSources'

const far = 'https://videos.example/a'
const playable = (...videos: string[]) => videoSourceList({ videos })

test.each([
  ['ios', [`${far}.mov`, `${far}.mp4`, `${far}.m3u8`], [`${far}.m3u8`, `${far}.mp4`, `${far}.mov`]],
  ['Android', [`${far}.mov?t=1`, `${far}.webm`, `${far}.ogg`, `${far}.m4v`], [`${far}.m4v`]],
  ['iPadOS', [`${far}.webm`, `${far}.mov`], [`${far}.mov`]],
  ['Windows', [`${far}.webm`, `${far}.mov`], [`${far}.mov`, `${far}.webm`]],
])('%s gets what it can play, the best first', (osName, videos, expected) => {
  const { platform } = createTestPlatform()
  platform.device.deviceInfo = () => ({ platform: 'web', osName })
  // On Windows nothing is dropped, but .webm matches no preference and so comes after .mov.
  expect(playable(...videos)).toEqual(expected)
})

test.each([
  [' https://a.example/v.MP4?x=1&amp;y=2 ', 'https://a.example/v.MP4?x=1&y=2'],
  [
    'https://a.example/%E9%9B%AA%20.mp4?sign=a%2Fb',
    'https://a.example/%E9%9B%AA%20.mp4?sign=a%2Fb',
  ],
  ['https://a.example/雪 地.mp4', 'https://a.example/%E9%9B%AA%20%E5%9C%B0.mp4'],
  ['http://api.kelmo.example/v.mp4', 'https://api.kelmo.example/v.mp4'],
  ['http://images.kelmo.example/v.mp4', 'https://images.kelmo.example/v.mp4'],
  ['http://notkelmo.example/v.mp4', 'http://notkelmo.example/v.mp4'],
  ['javascript:alert(1)//v.mp4', undefined],
  ['https://a.example/v.avi', undefined],
  ['/uploads/v.mp4', undefined],
])('%s is played as %s', (address, expected) => {
  const { platform } = createTestPlatform()
  platform.store.set('V1_API_BASE', 'https://api.kelmo.example/v1')
  // The address goes in twice, so each row also checks that equal ones are merged.
  // "notkelmo.example" stays on http because a subdomain needs the dot before the service's
  // domain.
  expect(playable(address, address)).toEqual(expected ? [expected] : [])
})

test('videos are found anywhere in a row, each once', () => {
  const row = {
    items_body: `<p>看<video src="${far}.mp4?k=1"></video>和 ${far}.m3u8。</p>`,
    video_list: [`${far}.mov`, { path: `${far}.mp4?k=1` }],
    store: { site: 'https://a.mp4.example/shop', cover: 'https://a.example/1.jpg' },
  }
  // The address with "?k=1" stands in two fields and is listed once. "a.mp4.example" is no video,
  // as its ".mp4" is followed by another part of the host name.
  expect(collectVideoUrls(row)).toEqual([`${far}.mp4?k=1`, `${far}.m3u8`, `${far}.mov`])
})
