import { platform } from '~/platform/current'

// Every address is a build setting, so that one source serves every deployment. Each is read by its
// whole name: a build that finds "import.meta.env" alone writes all settings of its machine into the app.

/** All hosts of this domain stand for the one that serves the backend. */
export const serviceDomain = import.meta.env.VITE_SERVICE_DOMAIN || 'kelmo.example'
export const canonicalServiceHost = import.meta.env.VITE_SERVICE_HOST || `api.${serviceDomain}`

export const huaweiTermsUrl =
  import.meta.env.VITE_HUAWEI_TERMS_URL ||
  'https://privacy.huawei.example/authentication-terms?code=CN&language=zh-CN'

function pageOrigin(): string {
  try {
    return (platform().device.runtime().pageOrigin ?? '').replace(/\/+$/, '')
  } catch {
    return ''
  }
}

export const appConfig = {
  debug: import.meta.env.VITE_DEBUG === 'true',
  /** A browser page asks the server that it came from, unless the build names another. */
  get baseUrl(): string {
    const origin = pageOrigin()
    return import.meta.env.VITE_API_BASE?.replace(/\/+$/, '') || (origin && `${origin}/v1`)
  },
  /** Takes what guests send, and nothing of a member whose login has ended. */
  uploadUrl: import.meta.env.VITE_UPLOAD_URL ?? '',
  /** Whether there is a public web site beside the app. */
  hasSite: Boolean(import.meta.env.VITE_SITE_URL),
  /** The public web site, to which shared links lead; without one that is the app's own address. */
  get siteUrl(): string {
    return import.meta.env.VITE_SITE_URL?.replace(/\/+$/, '') || pageOrigin()
  },
  /** What an invitation says of the app; without it the app says so itself. */
  about: import.meta.env.VITE_ABOUT ?? '',
  /** Where the two packages are to be had; empty for none. */
  download: {
    ios: import.meta.env.VITE_DOWNLOAD_IOS ?? '',
    android: import.meta.env.VITE_DOWNLOAD_ANDROID ?? '',
  },
  /** Rings nowhere until a build names the service's own. */
  supportHotline: import.meta.env.VITE_SUPPORT_HOTLINE || '0433-000-0000',
}

export const defaultApiBase = (): string =>
  appConfig.baseUrl || `https://${canonicalServiceHost}/v1`
