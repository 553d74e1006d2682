/*
 * Follows photos and films from the picker through the upload to what is stored, for the media
 * list of a post and for the single picture of a dish or a product. The test phone is told
 * beforehand what the pickers and the service will answer, and it records calls and toasts.
 * Uploads of a post go on after the picking call has ended, so most tests wait for the list to
 * settle before they read a status.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { greetMember } from '~/common/lastMember'
import { ensureApiKey } from '~/common/memberSession'
import { events, notes, type RecordedVideo } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import type { PickedFile } from '~/platform/media'
import { leaveNote, writeStored } from '~/platform/store'
import type { PublishMediaItem } from '~/data/publishMedia'
import type { MediaRules } from './mediaRules'
import { usePublishMedia } from './usePublishMedia'
import { useSinglePicture } from './useSinglePicture'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

const usedThing: MediaRules = { kind: 'usedThing', max: 9, hasVideo: true }

function openForm(rules = usedThing, before: PublishMediaItem[] = []) {
  const list = ref<readonly PublishMediaItem[]>(before)
  const { state, page } = openTestPage(() => usePublishMedia(list, rules))
  const shown = () => list.value.map(({ url }) => url.replace('local/', ''))
  // Also true of a list in which nothing was picked yet, so it is of use only after a pick. Failed
  // items count as settled.
  const settled = () =>
    vi.waitFor(() =>
      expect(list.value.some((each) => each.uploadStatus === 'uploading')).toBe(false),
    )
  return { ...state, page, list, shown, settled }
}

const image = (name: string): PickedFile => ({
  tempFilePath: `local/${name}.jpg`,
  fileType: 'image',
})
const film = (name: string): PickedFile => ({
  tempFilePath: `local/${name}.mp4`,
  fileType: 'video',
})
const toasts = () => phone.seen.filter((line) => line.startsWith('toast'))

test.each([
  ['the film first', {}, ['film.mp4', 'one.jpg'], ['toast 视频只能上传1个']],
  ['in its order, in silence', { keepsOrder: true, isQuiet: true }, ['one.jpg', 'film.mp4'], []],
])('a mixed pick fills what is free: %s', async (_how, rules, expected, said) => {
  // Seven of nine places are taken, so one film and one photo of the four still fit. These items
  // have no uploadStatus, and settled doesn't wait for them.
  const before = Array.from({ length: 7 }, () => ({ type: 'image', url: '' }) as PublishMediaItem)
  const form = openForm({ ...usedThing, ...rules }, before)
  phone.answers.pickMedia.push([image('one'), film('film'), film('other'), image('two')])
  await form.openAlbumPicker()
  expect(form.shown().slice(7)).toEqual(expected)
  expect(toasts()).toEqual(said)
  // The list is full now. Even the quiet form says so.
  await form.openAlbumPicker()
  expect(toasts().at(-1)).toBe('toast 已达到最大上传数量')
  // An upload under way would speak up on the next test's phone.
  await form.settled()
})

/**
 * A match is an array of one name, which flatMap unpacks; calls of other kinds become empty arrays
 * and vanish.
 */
const uploads = () =>
  phone.service.calls.flatMap(({ action }) => /image_upload|video_upload/.exec(action) ?? [])

test('photos go up one after another, the film with its picture beside them; what is removed stays away', async () => {
  const form = openForm()
  // Holds the first photo back, so that the second and third still wait when the first two are
  // removed.
  phone.service.next({ action: 'member_personal_store/image_upload', delay: 200 })
  phone.answers.pickImages.push(['local/one.jpg', 'local/two.jpg', 'local/three.jpg'])
  phone.answers.pickVideo.push(film('film'))
  await form.takePhotoFromCamera()
  await form.recordVideo()
  // The first photo is on its way already and its call stays on record; the second was still
  // waiting and is never sent.
  for (const { id } of form.list.value.slice(0, 2)) form.removeMedia(id)
  await form.settled()
  // The film doesn't wait for the third photo. Its reply brings a poster of its own, so no further
  // image_upload follows for that.
  expect(uploads()).toEqual(['image_upload', 'video_upload', 'image_upload'])
  expect(form.list.value).toMatchObject([
    { url: 'local/three.jpg', uploadStatus: 'done', serverFileUrl: expect.stringMatching(/^http/) },
    {
      uploadStatus: 'done',
      posterUrl: 'local/film.mp4.poster.jpg',
      serverFileId: expect.stringMatching(/mp4$/),
      serverPosterFileId: expect.stringMatching(/jpg$/),
    },
  ])
})

test.each([
  ['its form has been left', async (form: ReturnType<typeof openForm>) => form.page.run('unload')],
  [
    'another member has come',
    async () => {
      await phone.login('haneul')
      greetMember()
    },
  ],
])('a photo that still waits stays on the phone once %s', async (_what, happens) => {
  greetMember()
  const form = openForm()
  // The delay keeps the second photo waiting while the form is left or the member changes.
  phone.service.next({ action: 'member_personal_store/image_upload', delay: 100 })
  phone.answers.pickImages.push(['local/one.jpg', 'local/two.jpg'])
  await form.takePhotoFromCamera()
  // Without this wait the change could come before the first upload has begun.
  await vi.waitFor(() => expect(uploads()).toHaveLength(1))
  await happens(form)
  await vi.waitFor(() => expect(form.list.value[0]?.uploadStatus).not.toBe('uploading'))
  // A call that must not happen can't be waited for, so a wrongly started second upload gets 50 ms
  // to show itself.
  await new Promise((done) => setTimeout(done, 50))
  expect(uploads()).toEqual(['image_upload'])
  expect(toasts()).toEqual([])
})

test('a film without a picture from the server gets its own', async () => {
  const form = openForm()
  // This reply names the film alone. uploadVideo then sends the film's local poster as a photo and
  // takes the poster id from that answer.
  phone.service.next({
    action: 'member_personal_store/video_upload',
    text: '{"code":0,"data":{"video_name":"film.mp4"}}',
  })
  phone.answers.pickVideo.push(film('film'))
  await form.recordVideo()
  await form.settled()
  expect(form.list.value[0]?.serverPosterFileId).toMatch(/jpg$/)
})

// Code 0 is not enough: without the name of a file the upload has failed, with the general text. A
// message about an empty file is replaced by the text for a damaged video, for photos too. Other
// reasons are shown as they came.
test.each([
  ['names no file', '{"code":0,"data":{"image_url":"http://x"}}', '上传失败'],
  [
    'speaks of an empty file',
    '{"code":1,"data":{"error":"tmp_name is empty"}}',
    '视频文件保存异常',
  ],
  ['gives a reason', '{"code":1,"data":{"error":"图片太大"}}', '图片太大'],
])('a reply that %s is a failure', async (_what, text, said) => {
  const form = openForm()
  phone.service.next({ action: 'member_personal_store/image_upload', text })
  phone.answers.pickImages.push(['local/one.jpg'])
  await form.takePhotoFromCamera()
  await form.settled()
  expect(form.list.value[0]?.uploadStatus).toBe('fail')
  expect(toasts().at(-1)).toContain(said)
})

test('a guest reads why nobody gets the photo', async () => {
  // Replaces the phone on which beforeEach has logged a member in. uploadAsGuest then throws its
  // request to log in, which becomes the only toast.
  phone = createTestPlatform()
  const form = openForm()
  phone.answers.pickImages.push(['local/one.jpg'])
  await form.takePhotoFromCamera()
  await form.settled()
  expect(form.list.value[0]?.uploadStatus).toBe('fail')
  expect(toasts()).toEqual(['toast 请先登录商城后再使用'])
})

test('a member whose login has ended is no guest: their photos would be missing in the post', async () => {
  greetMember()
  await ensureApiKey()
  // With this address a guest upload is possible, and its reply is queued below. Only the
  // lastMember check in uploadAsGuest keeps a photo from counting as done without a file id.
  writeStored('UPLOAD_URL', 'http://kelmo.test/v1/guests/upload')
  phone.service.next({ action: 'guests/upload', text: '' })
  phone.service.expire()
  // Renewing the session is refused as well, so the login stays ended.
  phone.service.next({ action: 'qm-auth-co/syncSession', error: 'token expired' })
  const form = openForm()
  // Two photos, because the end of the login may come to light only with the first call.
  phone.answers.pickImages.push(['local/one.jpg', 'local/two.jpg'])
  await form.takePhotoFromCamera()
  await form.settled()
  expect(form.list.value.map(({ uploadStatus }) => uploadStatus)).toEqual(['fail', 'fail'])
})

test.each([
  ['an album film that was reported large', 20_000, 'done'],
  ['one of which nothing is known', undefined, 'fail'],
])('a film that looks empty: %s', async (_which, size, status) => {
  const form = openForm()
  // 1000 bytes are below the minimum of 16,384 at every try. An album film gets two tries; after
  // that a reported size of 20,000 lets it pass, while a missing size counts as 0 and fails it.
  phone.fileSizes['local/film.mp4'] = 1000
  phone.answers.pickMedia.push([{ ...film('film'), size }])
  await form.openAlbumPicker()
  await form.settled()
  expect(form.list.value[0]?.uploadStatus).toBe(status)
})

test('a recorded film takes the place of the one that is there, once', async () => {
  const form = openForm()
  phone.answers.pickMedia.push([film('old'), image('one')])
  await form.openAlbumPicker()
  const recorded = { path: 'local/new.mp4', confirmedForUpload: true } as RecordedVideo
  // The note, the event, the show hook and the repeated event all offer the same recording, which
  // may enter the list only once.
  leaveNote(notes.videoRecorded, recorded)
  emitEvent(events.videoRecorded, recorded)
  form.page.run('show')
  emitEvent(events.videoRecorded, recorded)
  // The old film is gone, the photo has stayed, and the new film stands at the end.
  expect(form.shown()).toEqual(['one.jpg', 'new.mp4'])
  await form.settled()
})

test('of two pictures for a dish the later one counts, and a failed one changes nothing', async () => {
  const dish = ref({ fileId: '', url: '', isUploading: false })
  const { state } = openTestPage(() => useSinglePicture(dish, 'restaurant'))
  const action = 'member_pension/image_upload'
  phone.answers.pickImages.push(['local/1.jpg'], ['local/2.jpg'], ['local/3.jpg'])
  // The first upload answers after 30 ms and the second at once, so late.jpg arrives when new.jpg
  // is already in place.
  phone.service.next({ action, delay: 30, data: { image_name: 'late.jpg' } })
  phone.service.next({ action, data: { image_name: 'new.jpg' } })
  await Promise.all([state.choose(), state.choose()])
  const stored = dish.value
  expect(stored).toMatchObject({ fileId: 'new.jpg', isUploading: false })
  // The picture on show is still the local file of the second pick, not the stored address.
  expect(state.shown.value).toBe('local/2.jpg')

  // The connection breaks for the third picture. The dish must return to its stored state, with
  // isUploading off again.
  phone.service.next({ action, drop: true })
  await state.choose()
  expect(dish.value).toEqual(stored)
  // After the failure the stored address is shown, neither the failed file nor the earlier local
  // one.
  expect(state.shown.value).toBe(stored.url)
})

test("a photo that the browser can't draw shows as the server has made it, once it is up", async () => {
  // The first answer is for the post, the second for the dish further down.
  phone.answers.pickImages.push(['local/one.heic', 'local/two.jpg'], ['local/dish.heic'])
  const form = openForm()
  const shown = () => form.list.value.map(form.pictureOf)
  await form.takePhotoFromCamera()
  // Reported while the upload still runs: there is no server picture yet, so the local address
  // stays for now.
  form.onBroken(form.list.value[0]!)
  expect(shown()).toEqual(['local/one.heic', 'local/two.jpg'])
  await form.settled()
  // Only the photo reported as broken changes to the server's picture; the other keeps its local
  // file.
  expect(shown()).toEqual([expect.stringMatching(/^http/), 'local/two.jpg'])

  const dish = ref({ fileId: 'old.jpg', url: 'http://kelmo.test/old.jpg', isUploading: false })
  const { state } = openTestPage(() => useSinglePicture(dish, 'restaurant'))
  phone.service.next({ action: 'member_pension/image_upload', delay: 200 })
  const chosen = state.choose()
  // onBroken has to come during the upload, so the test waits until it has begun.
  await vi.waitFor(() => expect(dish.value.isUploading).toBe(true))
  state.onBroken()
  // The new file stays on show although it can't be drawn; the old picture doesn't come back in
  // the meantime.
  expect(state.shown.value).toBe('local/dish.heic')
  await chosen
  expect(state.shown.value).toBe(dish.value.url)
})

test('a picture that comes late lands on no other product', async () => {
  const product = ref({ fileId: '', url: '', isUploading: false })
  const { state } = openTestPage(() => useSinglePicture(product, 'produce'))
  phone.answers.pickImages.push(['local/1.jpg'])
  phone.service.next({ action: 'member_agriculture/image_upload', delay: 200 })
  const chosen = state.choose()
  await vi.waitFor(() => expect(product.value.isUploading).toBe(true))
  const next = { fileId: 'next.jpg', url: 'http://kelmo.test/next.jpg', isUploading: false }
  // The same ref now holds another product while the upload for the first one is still running.
  product.value = next
  await chosen
  // Neither the stored file nor the local preview of the first product may show up on the second.
  expect([product.value, state.shown.value]).toEqual([next, next.url])
})
