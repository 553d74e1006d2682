/*
 * Checks how the query, scene and extra data of a launch become a stored invitation, and when that
 * is reported. `launch` sets the launch options and captures them at once; the tests then look
 * into the phone's storage and at the calls that the service received. Each test starts with a new
 * phone.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import type { LaunchOptions } from '~/platform/device'
import { reportFirstOpen } from './invite'
import { captureLaunchInvite } from './launchInvite'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * A second launch within one test finds what the first has stored.
 */
function launch(query: Record<string, string>, extraData?: Record<string, unknown>) {
  const options: LaunchOptions = { query, referrerInfo: { extraData } }
  phone.platform.device.launchOptions = () => options
  captureLaunchInvite()
}

const stored = (...names: string[]) => names.map((name) => phone.stored.get(`QM_INVITE_${name}`))

// The empty `ref` still counts as a link's code, so the address itself isn't taken for one.
// Blanks, dots and Hangul go before the cut to 80 characters.
test.each([
  ['a share link', { code: 'https%3A%2F%2Fkelmo.example%2Fi%3Fa%3D1%26ref%3DAB%2D1' }, 'AB-1'],
  ['a link without a code', { code: 'https://kelmo.example/?ref=' }, undefined],
  ['the service’s own form', { ref: 'kelmo-invite-code:AB_1' }, 'AB_1'],
  ['blanks, dots and Hangul', { invite_code: ' A.B 한1' }, 'AB1'],
  ['a code that is too long', { code: 'x'.repeat(100) }, 'x'.repeat(80)],
  ['a scanned scene', { scene: 'ref%3DAB%26channel%3Dposter' }, 'AB'],
  ['a scene that doesn’t decode', { scene: 'ref=%E4%' }, undefined],
])('a launch with %s gives its code', (_, query, code) => {
  launch(query as Record<string, string>)
  expect(stored('CODE')).toEqual([code])
})

test('the query wins over the scene, and only they name the channel', () => {
  // Each value is looked up by itself: the code comes from the query, the click id from the extra
  // data. The channel "friend" is passed over there, which leaves the default "launch".
  launch({ code: 'Q', scene: 'code=S' }, { click_id: 'E', channel: 'friend' })
  expect(stored('CODE', 'CLICK_ID', 'CHANNEL')).toEqual(['Q', 'E', 'launch'])
})

test('a launch without an invitation leaves nothing behind', async () => {
  // A channel alone is no invitation. Not even a device id may be made for it.
  launch({ channel: 'poster' })
  expect(await reportFirstOpen()).toBe(false)
  expect(phone.stored.keys()).toEqual([])
})

test('each invitation is reported until the first reply', async () => {
  const reports = () => phone.service.calls.filter((call) => call.action === 'invite/first_open')
  // The dropped call gets no reply and is tried again. The status 500 is a reply, so the third
  // report finds its signature stored and sends nothing: two calls in all.
  phone.service.next({ action: 'invite/first_open', drop: true })
  phone.service.next({ action: 'invite/first_open', status: 500, text: 'down', times: 2 })
  launch({ click_id: 'c1' })
  expect(await reportFirstOpen()).toBe(false)
  expect([await reportFirstOpen(), await reportFirstOpen()]).toEqual([true, true])
  expect(reports()).toHaveLength(2)

  const [device] = stored('DEVICE_ID')
  // The new code changes the signature and so causes another report. The click id from the earlier
  // launch stays, as this launch brings none, and so does the device id.
  launch({ code: 'AB' })
  await reportFirstOpen()
  expect(reports().at(-1)?.fields).toMatchObject({
    invite_code: 'AB',
    invite_click_id: 'c1',
    invite_device_id: device,
    channel: 'launch',
  })
})
