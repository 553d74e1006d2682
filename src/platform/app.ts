import { listen } from './bus'

/** What every page may read and write for the life of the app. */
export interface AppGlobalData {
  config?: Record<string, unknown>
  locale?: string
  $i18n?: unknown
  theme?: 'light' | 'dark'
  themePreference?: 'system' | 'light' | 'dark'
  locationLabel?: string
  locationShortLabel?: string
  locationLatitude?: number
  locationLongitude?: number
  appVersion?: unknown
}

export interface AppVersion {
  appid?: string
  version?: string
  versionCode?: number
  hasNew: boolean
  [field: string]: unknown
}

export interface AppObject {
  /** Reactive: what shows one of its values follows it. */
  globalData: AppGlobalData
  appVersion?: AppVersion
}

/** What the shell tells when the member leaves the app and when they come back; a start is neither. */
export const appEvents = { show: 'app-show', hide: 'app-hide' } as const

/** For what goes on behind all pages. Heard until the answered function is called. */
export const onAppShow = (handler: () => void) => listen(appEvents.show, handler)
export const onAppHide = (handler: () => void) => listen(appEvents.hide, handler)
