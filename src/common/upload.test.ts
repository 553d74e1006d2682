/*
 * Drives `v1Upload` against a test platform whose `http.upload` is wrapped, so that the tests can
 * check both what went out and what came back. The hook logs a member in, because `send` makes a
 * member call by default, and empties `sent`, which then gathers one request for each attempt,
 * repeats included. Special answers are planned on `phone.service` before the upload that is to
 * get them.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import type { HttpUpload } from '~/platform/http'
import { writeStored } from '~/platform/store'
import { ensureApiKey, getApiKey } from './memberSession'
import { v1Upload, type UploadOptions } from './upload'

let phone: TestPlatform
let sent: HttpUpload[]

beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
  sent = []
  // Taken before it is replaced: the wrapper has to hand on to this function and not call itself.
  const { upload } = phone.platform.http
  phone.platform.http.upload = (request) => {
    sent.push(request)
    return upload(request)
  }
})

const send = (action: string, path = 'local/1/a.jpg', options: UploadOptions = {}) => {
  const [controller = '', name = ''] = action.split('/')
  return v1Upload(controller, name, path, {}, { withAuth: true, ...options })
}

test('a picture arrives under its name and comes back with an address', async () => {
  const { data } = await send('member_community_hub/image_upload', 'local/1/a.JPEG?x=1')
  expect(sent[0]).toMatchObject({ timeout: 60000, formData: { upload_file_ext: 'jpeg' } })
  expect(data).toMatchObject({ media_type: 'image', image_url: expect.stringContaining('http') })
})

// The kind of file sets the time limit. `.MP4` loses its dot and capitals and beats the `mov` of
// the path; `longer` has six characters where at most five count; a `media_upload` is a plain
// file, sent without an extension, until `uploadType` makes it a video.
test.each<[string, string, UploadOptions, string | undefined, number]>([
  ['member_lesson/video_upload', 'a.mov', { fileExt: '.MP4' }, 'mp4', 180000],
  ['member_lesson/image_upload', 'a.longer', {}, undefined, 60000],
  ['member_pickup/media_upload', 'a.mp4', {}, undefined, 60000],
  ['member_pickup/media_upload', 'a.mp4', { uploadType: 'Video' }, 'mp4', 180000],
])('%s of %s with %o goes as %s within %i ms', async (action, path, options, ext, timeout) => {
  phone.service.next({ action, text: '{"code":0}' })
  await send(action, path, options)
  expect(sent[0]?.timeout).toBe(timeout)
  expect(sent[0]?.formData?.upload_file_ext).toBe(ext)
})

test('photos go on with one new key once the old one has ended', async () => {
  await ensureApiKey()
  phone.service.expire()
  for (const name of ['a', 'b', 'c']) {
    const { data } = await send('member_personal_store/image_upload', `local/1/${name}.jpg`)
    expect(data).toHaveProperty('image_url')
  }
  // Four requests go out for three pictures: `a` with the old key and again with the new one, then
  // `b` and `c`. The key has to change in the form and in the `token` header alike.
  const keys = sent.map(({ formData, headers }) => [formData?.key, headers?.token])
  expect(keys[1]).not.toEqual(keys[0])
  expect(keys.slice(1)).toEqual(Array(3).fill([getApiKey(), getApiKey()]))
})

const page = '<html><title> Bad gateway </title><h1>502</h1></html>'

// The 413 text goes by the action's name, so `media_upload` speaks of a file although it is sent
// as a video. An empty body is read as `{}`, a reply without a code, hence `upload failed`.
test.each([
  ['member_lesson/video_upload', { status: 413, text: '' }, '上传视频过大，请缩短视频时长后重试'],
  ['member_pickup/media_upload', { status: 413, text: '' }, '上传文件过大，请压缩后重试'],
  ['member_lesson/image_upload', { status: 502, text: page }, 'Bad gateway'],
  ['member_lesson/image_upload', { status: 500, text: '<p>down</p>' }, 'down'],
  ['member_lesson/image_upload', { status: 422, error: '图片太大' }, '图片太大'],
  ['member_lesson/image_upload', { text: '' }, 'upload failed'],
  ['member_lesson/image_upload', { text: '{"code":1,"data":{"error":"저장 실패"}}' }, '저장 실패'],
])('%s answered with %o says "%s", and no other server is asked', async (action, next, message) => {
  // Gives the list a second base. With one base alone, a single request would prove nothing.
  writeStored('V1_API_BASE', 'https://other.example')
  phone.service.next({ action, ...next })
  await expect(send(action, 'a.mp4', { uploadType: 'video' })).rejects.toMatchObject({ message })
  expect(sent).toHaveLength(1)
})

test('an answer that can’t be read is no reason to log in', async () => {
  // No JSON object can be cut out of this text, so the failure isn't marked `isApiError` and the
  // key isn't renewed.
  phone.service.next({ action: 'member_lesson/image_upload', text: '<html>' })
  await expect(send('member_lesson/image_upload')).rejects.toMatchObject({
    isParseError: true,
    message: '服务暂时没有回应，请稍后再试',
  })
})
