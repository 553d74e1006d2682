/*
 * Tells pages about the browser they run in, through one object built around the launch options it
 * is given. Those options stay as passed in, while language, theme, origin and the rest are read
 * anew on each call. The device id is kept in the store, so later calls find the same one.
 */
import { appName, appRelease } from '~/config/app'
import type { Device, LaunchOptions } from '~/platform/device'
import { readStoredText, writeStored } from '~/platform/store'
import { onNetworkChange } from './network'
import { systemName } from './system'
import { windowInfo } from './window'

const DEVICE_ID = 'SHELL_DEVICE_ID'

/** Names this browser to the backend. `randomUUID` is missing on plain http. */
function deviceId(): string {
  const known = readStoredText(DEVICE_ID)
  if (known) return known
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  // Two hex digits for each of 16 bytes: 10 becomes "0a", so the id always has 32 characters.
  const id = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  writeStored(DEVICE_ID, id)
  return id
}

const prefersDark = () => window.matchMedia('(prefers-color-scheme: dark)').matches

export const createDevice = (launch: LaunchOptions): Device => ({
  deviceInfo: () => ({
    platform: 'web',
    osName: systemName(navigator.userAgent, navigator.maxTouchPoints),
    osLanguage: navigator.language,
    // Made for who asks for it: nobody does before the member has agreed.
    get deviceId() {
      // Calls the function above, not this getter again.
      return deviceId()
    },
    osTheme: prefersDark() ? 'dark' : 'light',
  }),
  windowInfo,
  onNetworkChange,
  launchOptions: () => launch,
  runtime: () => ({
    isNative: false,
    appId: appName.toLowerCase(),
    version: appRelease.name,
    versionCode: appRelease.code,
    pageOrigin: window.location.origin,
  }),
})
