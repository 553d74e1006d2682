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
  globalData: AppGlobalData
  appVersion?: AppVersion
}
