/*
 * Tests how a film is handed over or refused, and which text an error gets. The tests play the
 * camera themselves by calling the reports that the mounted recorder has registered.
 */
import { expect, it } from 'vitest'
import { events, notes } from '~/config/signals'
import { listen } from '~/platform/bus'
import { readNote } from '~/platform/store'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { recorderErrorText, useVideoRecorder } from './useVideoRecorder'

function open() {
  const phone = createTestPlatform()
  // An album that needs a tap is passed over in silence, so the page stays on the camera without
  // an error.
  phone.answers.pickVideo.push({ errMsg: 'pick:fail needs a tap' })
  const { page, state } = openTestPage(useVideoRecorder)
  state.mount({} as HTMLElement)
  // Filled by mount, so it can't be read earlier.
  const { reports } = phone.recorder
  if (!reports) throw new Error('The page shows no camera')
  return { ...phone, page, recorder: state, reports }
}

const film = { path: 'publish-records/a.webm', previewUrl: 'blob:a', mimeType: 'video/webm' }

it('hands a film over once, however often it is tapped, and goes back', async () => {
  const { recorder, reports, seen } = open()
  const heard: string[] = []
  listen(events.videoRecorded, ({ path }) => heard.push(path))
  recorder.start()
  reports.saved({ ...film, size: 200_000, durationMs: 4000 })
  // Both calls run under the same key, and the second must neither send nor go back again.
  await Promise.all([recorder.use(), recorder.use()])
  expect(heard).toEqual([film.path])
  expect(readNote(notes.videoRecorded)).toMatchObject({ path: film.path, confirmedForUpload: true })
  expect(seen.filter((line) => line === 'back')).toHaveLength(1)
})

it('keeps a film without pictures, and lets the member film again', async () => {
  const { recorder, reports, seen } = open()
  // The path is there, but 9000 bytes is less than the 16,384 required.
  reports.saved({ ...film, size: 9000, durationMs: 100 })
  await recorder.use()
  expect(recorder.errorText).toBe('保存录制视频失败')
  expect(readNote(notes.videoRecorded)).toBeUndefined()
  recorder.retake()
  expect(recorder).toMatchObject({ status: 'idle', errorText: '', film: undefined })
  expect(seen.at(-1)).toBe('recorder retake')
})

// The second message fits both lists of words; a film that wasn't saved goes before a missing
// permission.
it.each([
  ['NotAllowedError: Permission denied', '请检查摄像头和麦克风权限'],
  ['write failed: permission', '保存录制视频失败'],
  ['', '保存录制视频失败'],
  ['write timeout', 'write timeout'],
])('tells of "%s" as %s', (message, text) => {
  createTestPlatform()
  expect(recorderErrorText(message)).toBe(text)
})
