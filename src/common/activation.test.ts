/*
 * Builds the report on a device that refuses its native ids and gives no advertising ids, to show
 * that every field still arrives.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { buildActivationReport } from './activation'

test('the report is whole, whatever the device keeps to itself', async () => {
  const { device } = createTestPlatform().platform
  device.deviceInfo = () => ({ platform: 'web', deviceId: ' device 1 ' })
  device.nativeIds = () => Promise.reject(new Error('refused'))
  // Decoding comes before clipping: 1000 times "a%3D" becomes 2000 characters, cut to 1024.
  device.launchOptions = () => ({ query: { clickid: 'a%3D'.repeat(1000), click_id: 'other' } })
  expect(await buildActivationReport()).toEqual({
    event_type: 'active',
    timestamp_ms: expect.any(Number),
    platform: 'web',
    device_id: 'device 1',
    oaid: '',
    idfa: '',
    app_version: '',
    callback_param: 'a='.repeat(512),
  })
})
