/**
 * Describes what the app can learn about its phone, window, launch and installed package, and the
 * few things it can have the phone do with that package. The records are plain data, and `Device`
 * is the contract that each platform fulfils. Methods marked optional may be absent altogether, so
 * a caller has to test for them first.
 */
export interface DeviceInfo {
  platform?: string
  osName?: string
  system?: string
  osLanguage?: string
  language?: string
  deviceId?: string
  oaid?: string
  idfa?: string
  osTheme?: string
  theme?: string
  hostTheme?: string
  appTheme?: string
  uiStyle?: string
}

export interface WindowInfo {
  windowWidth: number
  screenWidth: number
  windowHeight: number
  statusBarHeight: number
  safeAreaInsets: { top: number; bottom: number }
}

export interface LaunchOptions {
  /** Still percent-encoded. */
  query: Readonly<Record<string, string>>
  /**
   * Both levels can be absent, so reading `extraData` takes a check at each step.
   */
  referrerInfo?: { extraData?: Record<string, unknown> }
}

export interface RuntimeInfo {
  isNative: boolean
  appId: string
  version: string
  /**
   * A number, so builds compare correctly: 10 is above 9, while as texts "1.10" sorts before
   * "1.9".
   */
  versionCode: number
  /** Only in a browser page. */
  pageOrigin?: string
}

export interface NativeIds {
  uuid?: string
  oaid?: string
  idfa?: string
  osName?: string
  platform?: string
}

export interface PackageInfo {
  appid?: string
  version?: string
  versionCode?: number
}

export interface NetworkStatus {
  isConnected: boolean
  networkType: string
}

/** Any of these may throw: whoever asks has a default. */
export interface Device {
  deviceInfo(): DeviceInfo
  windowInfo(): WindowInfo
  menuButtonRect?(): { top: number; bottom: number }
  nativeIds?(): Promise<NativeIds>
  /**
   * Answers with nothing to stop it by, so each call adds a listener for good: register once.
   */
  onNetworkChange(handler: (status: NetworkStatus) => void): void
  /** For what the phone itself draws over the app. */
  setShellLocale?(locale: string): void
  launchOptions(): LaunchOptions
  runtime(): RuntimeInfo
  packageInfo?(appId: string): Promise<PackageInfo>
  checkUpgrade?(): Promise<{ result: { code: number } }>
  readPackageFile?(path: string): Promise<string>
  installPackage?(file: string, options: { force: boolean }): Promise<void>
  restart?(): void
}
