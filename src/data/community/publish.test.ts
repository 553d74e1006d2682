/*
 * Sends each kind of post through the forms of ./publish to the test platform's service. Some
 * tests then read the post back from its section, others look at the fields that went out with the
 * last call. The times of a meeting are checked without sending anything.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { storedItem } from '../publishMedia'
import { fetchNeighborhoodSection } from './feed/sections'
import {
  emptyArticle,
  emptyBusiness,
  emptyCafe,
  emptyLifePost,
  emptyMeeting,
  meetingTimes,
  noArea,
  sendArticle,
  sendBusiness,
  sendCafe,
  sendLifePost,
  sendMeeting,
} from './publish'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

const photo = storedItem('image', { fileId: 'a.jpg', url: 'http://kelmo.test/small/a.jpg' })
const film = storedItem('video', { fileId: 'f.mp4', posterId: 'p.jpg' })
const post = {
  title: '初雪后的早市',
  description: '豆腐脑还热着',
  area: { ...noArea, cityId: 1, districtId: 101, city: '延吉', district: '北大区' },
  media: [photo],
}
const topic = { code: '11', name: '邻里闲聊' }
const sent = () => phone.service.calls.at(-1)?.fields ?? {}

const firstOf = async (section: 'life' | 'business' | 'meeting' | 'cafe') =>
  (await fetchNeighborhoodSection(section, {})).list[0]

// The place is city and district joined by a space. The meeting's date lies far ahead because days
// gone by are dropped from the form.
test.each([
  ['life' as const, () => sendLifePost({ ...emptyLifePost(), ...post, topic })],
  [
    'business' as const,
    () => sendBusiness({ ...emptyBusiness(), ...post, topic: { code: 'food', name: '' } }),
  ],
  ['cafe' as const, () => sendCafe({ ...emptyCafe(), ...post })],
  [
    'meeting' as const,
    () =>
      sendMeeting({
        ...emptyMeeting(),
        ...post,
        schedule: { mode: 'single', dates: ['2099-05-01'] },
        startTime: '18:00',
      }),
  ],
])('a new post of the kind "%s" stands first, with its picture', async (section, send) => {
  const id = await send()
  expect(id).toBeGreaterThan(0)
  expect(await firstOf(section)).toMatchObject({
    id,
    title: post.title,
    place: '延吉 北大区',
    cover: expect.stringContaining('common/a_'),
  })
})

// The member who founded the cafe may write in it; the second login hasn't joined, so the same
// article is refused.
test('an article stands in its cafe, for members alone', async () => {
  const cafeId = await sendCafe({ ...emptyCafe(), ...post })
  expect(await sendArticle({ ...emptyArticle(cafeId, ''), ...post })).toBeGreaterThan(0)
  await phone.login('sora')
  await expect(sendArticle({ ...emptyArticle(cafeId, ''), ...post })).rejects.toThrow('加入后')
})

// The film's poster p.jpg joins the photos, but is sent once when it is already among them. The
// latitude 42.9 goes out only with an area that has `found` filled in; the second area was picked,
// so its latitude is 0.
test('a film brings its picture once, and what the phone found goes out with it alone', async () => {
  const poster = storedItem('image', { fileId: 'p.jpg' })
  const area = { ...post.area, found: '延吉 北大区', latitude: 42.9, longitude: 129.5 }
  await sendLifePost({ ...emptyLifePost(), ...post, area, topic, media: [photo, film] })
  expect(sent()).toMatchObject({ image_paths: ['a.jpg', 'p.jpg'], video_path: 'f.mp4', lat: 42.9 })
  await sendLifePost({ ...emptyLifePost(), ...post, topic, media: [poster, film] })
  expect(sent()).toMatchObject({ image_paths: ['p.jpg'], lat: 0 })
})

// From 18:00 on the first day to 18:00 on the second is 86400 seconds, or 24 hours. Without an end
// time the end is 0, which the test turns into -1 to tell it from a meeting of no length.
test.each([
  [['2099-05-01'], '18:00', '18:00', 0],
  [['2099-05-01', '2099-05-02'], '18:00', '18:00', 24],
  [['2099-05-01'], '18:00', '', -1],
])('a meeting on %s from %s to %s lasts %i hours', (dates, startTime, endTime, hours) => {
  const schedule = { mode: 'range' as const, dates }
  const { start, end } = meetingTimes({ ...emptyMeeting(), schedule, startTime, endTime })
  expect(end ? (end - start) / 3600 : -1).toBe(hours)
})

// Separators and full-width digits must be understood, and a text without digits means no limit.
test.each([
  ['1,000', 1000],
  ['２０人', 20],
  ['不限', 0],
])('a limit of "%s" lets in %i, where 0 is everybody', async (attendeeLimit, limit) => {
  await sendMeeting({ ...emptyMeeting(), ...post, attendeeLimit })
  expect(sent()).toMatchObject({ attendee_limit: limit })
})
