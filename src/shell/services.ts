/*
 * Gathers the browser's version of the services that the app asks its platform for. Some are
 * shared modules; the bus, cloud, device and store are built by the call, so a second call gives
 * second ones. The cloud sends through the same request that http offers, under the page's own
 * origin.
 */
import { shallowReactive } from 'vue'
import type { AppGlobalData } from '~/platform/app'
import type { Platform } from '~/platform/current'
import { accountToken, browserAccount } from './account/account'
import { browserChat } from './chat/store'
import { createBus } from './device/bus'
import { browserClipboard } from './device/clipboard'
import { createDevice } from './device/device'
import { readLaunchOptions } from './device/launch'
import { browserLocation } from './device/location'
import { consoleLog } from './device/log'
import { browserStorage, createStore } from './device/store'
import { feedback } from './feedback/feedback'
import { createCloud } from './http/cloud'
import { request } from './http/request'
import { upload } from './http/upload'
import { browserMedia } from './media/media'
import { createOverlay } from './overlay'
import { browserPayments } from './payment/payments'

/** Everything of the phone but the pages themselves. Call it before the router touches the address. */
export function browserServices(): Omit<Platform, 'router' | 'bars'> {
  // The launch options are read from the address as it stands during this call.
  return {
    account: browserAccount,
    app: { globalData: shallowReactive<AppGlobalData>({}) },
    // Never one that lets everybody pass.
    biometrics: {
      // No modes and nobody enrolled. The check resolves instead of rejecting, so a caller must
      // read its errCode.
      biometricModes: async () => [],
      biometricEnrolled: async () => false,
      biometricCheck: async () => ({ errCode: 1 }),
    },
    bus: createBus(consoleLog),
    chat: browserChat,
    clipboard: browserClipboard,
    cloud: createCloud({
      base: `${window.location.origin}/cloud`,
      request,
      token: accountToken,
    }),
    device: createDevice(readLaunchOptions(window.location)),
    feedback,
    http: { request, upload },
    location: browserLocation,
    log: consoleLog,
    media: browserMedia,
    payments: browserPayments,
    push: { onPush: () => {}, overlay: createOverlay },
    store: createStore(browserStorage()),
  }
}
