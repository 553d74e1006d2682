/*
 * Checks the way of an app update: reading the server's reply, deciding whether it is offered,
 * downloading and installing it, and the texts shown meanwhile. Tables cover the plain functions,
 * while the other tests use a phone whose package calls are replaced. The update state is shared
 * by the whole module, so it is reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { isOffered, readUpdateReply, type WgtUpdateInfo } from '~/common/update/offer'
import { updateView } from '~/common/update/view'
import {
  checkWgtUpdate,
  getWgtUpdateState,
  installWgtUpdate,
  setWgtUpdateState,
} from '~/common/wgtUpdate'
import { platform } from '~/platform/current'
import { releaseNotes } from './notes'
import { sizeText, useUpdate } from './useUpdate'

/**
 * Copied while the module loads, before any test has changed the shared state.
 */
const idle = { ...getWgtUpdateState() }

/** A phone that can take new pages; no browser can. */
function createUpdatingPhone() {
  // The test platform has to exist first, as `platform()` then gives the device and http objects
  // that are changed here.
  const phone = createTestPlatform()
  const installed = vi.fn(async () => {})
  const restart = vi.fn()
  const download = vi.fn(async () => ({ status: 200, fileName: '_doc/new.wgt' }))
  const { device, http } = platform()
  Object.assign(device, {
    packageInfo: async () => ({ appid: 'kelmo', version: '2.5.38', versionCode: 1 }),
    readPackageFile: vi.fn(async () => '<app debug="false"/>'),
    installPackage: installed,
    restart,
  })
  http.download = download
  return { ...phone, device, download, installed, restart }
}

beforeEach(() => {
  createTestPlatform()
  // An offer or an error left by one test would otherwise be found by the next.
  setWgtUpdateState(idle)
})

/**
 * Each row of the table below changes only what it needs of this installed app.
 */
const present = { appid: 'kelmo', version: '1.9', platform: 'ios', buildId: '' }

// Versions compare part by part as numbers: 1.10 is above 1.9, and 1.9.0 equals it. An equal
// version is offered only when both build ids are known and differ, and an equal version code
// outweighs a higher name. Versions given as bare numbers are read too.
test.each<[WgtUpdateInfo, Partial<typeof present> & { versionCode?: number }, boolean]>([
  [{ versionName: '1.10' }, {}, true],
  [{ versionName: '1.9.0' }, {}, false],
  [{ versionName: '1.8', buildId: 'b' }, {}, false],
  [{ versionName: '1.10', versionCode: 7 }, { versionCode: 7 }, false],
  [{ versionName: '1.9', buildId: 'b' }, {}, false],
  [{ versionName: '1.9', buildId: 'b' }, { buildId: 'a' }, true],
  [{ versionName: '1.9', buildId: 'b' }, { buildId: 'b' }, false],
  [{ versionName: '1.10', enabled: false }, {}, false],
  [{ versionName: '1.10', appId: 'other' }, {}, false],
  [{ versionName: '1.10', platforms: ['android'] }, {}, false],
  [{ versionName: '1.10', minNativeVersion: '2.0' }, {}, false],
  [{ versionName: 2, minNativeVersion: 1.5 }, {}, true],
])('%o on %o is offered: %s', (info, phone, expected) => {
  const installed = { ...present, ...phone }
  expect(isOffered({ type: 'wgt', url: 'https://a', ...info }, installed)).toBe(expected)
})

// Replies come as text or as an object, wrapped in `data` or not. Asked for ios, a reply that
// lists only android gives nothing unless it names a default, and anything that isn't JSON gives
// undefined instead of throwing.
test.each([
  ['{"code":0,"data":{"type":"wgt"}}', 'wgt'],
  [{ code: 3, type: 'wgt' }, 'wgt'],
  [{ updates: { android: { type: 'a' }, default: { type: 'b' } } }, 'b'],
  [{ updates: { android: { type: 'a' } }, defaultPlatform: 'android' }, 'a'],
  [{ updates: { android: { type: 'a' } } }, undefined],
  [{ update: true, wgtUrl: 'https://a', version: '3' }, 'wgt'],
  ['<html>', undefined],
  ['', undefined],
])('reads the reply %o', (body, type) => {
  expect(readUpdateReply(body, 'ios')?.type).toBe(type)
})

test('a download that fails can be tried again, and the new pages start once they are in', async () => {
  const { answers, download, installed, restart, seen } = createUpdatingPhone()
  const { state: update } = openTestPage(useUpdate)
  await vi.waitFor(() => expect(update.view.isOffered).toBe(true))
  expect(update.notes.lines).toHaveLength(3)

  // Only the next download fails. The offer must outlive it, so that the button can be tapped
  // again.
  download.mockResolvedValueOnce({ status: 503, fileName: '' })
  await update.tap()
  expect(seen.at(-1)).toBe('confirm 更新失败 WGT download failed: 503')
  expect(installed).not.toHaveBeenCalled()
  expect(update.view).toMatchObject({ isOffered: true, button: '立即更新' })

  // Queues a yes for the next question that the page asks.
  answers.confirm.push(true)
  // The second tap comes while the first is at work, so there is one installation and one restart.
  await Promise.all([update.tap(), update.tap()])
  expect(installed).toHaveBeenCalledOnce()
  expect(restart).toHaveBeenCalledOnce()
  expect(update.view.isOffered).toBe(false)
})

test('a check without an answer can be tried again', async () => {
  const { service } = createUpdatingPhone()
  // This text is no valid reply, so the check at the opening of the page fails and nothing is
  // offered yet.
  service.next({ action: 'index.php', text: 'oops' })
  const { state: update } = openTestPage(useUpdate)
  await vi.waitFor(() => expect(update.status).not.toBe(''))
  await vi.waitFor(() => expect(update.canTap).toBe(true))
  // With no offer there is nothing to install, so this tap checks again and finds the update.
  await update.tap()
  expect(update.view.isOffered).toBe(true)
})

test('only https brings new pages', async () => {
  const { download } = createUpdatingPhone()
  const update = { type: 'wgt', url: 'http://a.example/new.wgt' }
  // The state is set by hand, past the check, so it is the installation itself that has to refuse
  // the address.
  setWgtUpdateState({ supported: true, hasUpdate: true, update })
  await installWgtUpdate()
  expect(download).not.toHaveBeenCalled()
  expect(getWgtUpdateState().error).not.toBe('')
})

test('checks come two minutes apart, also after one that failed, and never from a debug build', async () => {
  const { device, service } = createUpdatingPhone()
  // Counts the checks that really reached the service.
  const asked = () => service.calls.filter(({ action }) => action === 'index.php').length
  service.next({ action: 'index.php', text: 'oops' })
  expect(await checkWgtUpdate()).toMatchObject({ error: 'Invalid WGT update response' })
  // The failed check has just been made, so this one sends nothing and the count stays at 1. Only
  // `force` skips the wait.
  await checkWgtUpdate()
  expect(asked()).toBe(1)
  await checkWgtUpdate({ force: true })
  expect(asked()).toBe(2)

  // The debug mark counts with single quotes, spaces and capitals as well. Even `force` doesn't
  // get past it, so the count stays at 2.
  device.readPackageFile = async () => "<app syncDebug = 'TRUE'>"
  expect(await checkWgtUpdate({ force: true })).toMatchObject({ debugRuntime: true })
  expect(asked()).toBe(2)
})

// Each row is laid over the idle state, so it names only the flags that matter. A running download
// changes the line and the button but keeps the title, and 42.6 is shown as 43%.
test.each([
  [{}, '版本更新', '当前环境不支持更新', '版本更新'],
  [{ supported: true, checking: true }, '版本更新', '正在检查更新', '检查中...'],
  [{ supported: true, error: 'x' }, '版本更新', '检查更新失败，请稍后重试', '版本更新'],
  [{ supported: true, checked: true }, '已是最新版本', '无需更新', '已是最新版本'],
  [{ supported: true, hasUpdate: true }, '发现新版本', '更新后即可使用新功能', '立即更新'],
  [
    { supported: true, hasUpdate: true, downloading: true, progress: 42.6 },
    '发现新版本',
    '更新中 43%',
    '下载中 43%',
  ],
])('%o reads as %s, %s, %s', (state, title, line, button) => {
  expect(updateView({ ...idle, ...state })).toMatchObject({ title, line, button })
})

// A semicolon splits a text but not an item of a list. Notes in an unwanted language give way to
// the next field, and HTML in `content` wins over a plain `changelog` that comes earlier.
test.each([
  [{ changelog: '- 一\n二；三' }, '', ['一', '二', '三']],
  [{ changelog: ['一；二', ' '] }, '', ['一；二']],
  [{ changelog: { ko: '하나' }, notes: '二' }, '', ['二']],
  [{ changelog: '一', content: '<p>二</p>' }, '<p>二</p>', []],
  [{ changelog: ['<b>一</b>', '1 < 2'] }, '<ul><li><b>一</b></li><li>1 &lt; 2</li></ul>', []],
])('the notes of %o', (update, html, lines) => {
  expect(releaseNotes(update)).toEqual({ html, lines })
})

// No size gives no text, and a single byte already reads as 1 KB. The unit changes at exactly
// 1,048,576 bytes, so one byte less still reads as 1024 KB.
test.each([
  [0, ''],
  [1, '1 KB'],
  [1_048_575, '1024 KB'],
  [1_048_576, '1.0 MB'],
])('%i bytes are %o', (size, expected) => {
  expect(sizeText(size)).toBe(expected)
})
