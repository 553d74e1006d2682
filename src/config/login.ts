import { huaweiTermsUrl, defaultApiBase } from './hosts'

/** Settings of the account pages. Ours read `agreements` and `passwordStrength` alone. */
export const loginConfig = {
  debug: false,
  isAdmin: false,
  captcha: { enabled: false },
  /** In the order in which they are offered. */
  loginTypes: ['password', 'sms', 'wechat', 'apple', 'oneTap'],
  agreements: {
    get serviceUrl(): string {
      return `${defaultApiBase()}/document/agreement?format=html`
    },
    get privacyUrl(): string {
      return `${defaultApiBase()}/document/privacy?format=html`
    },
    huaweiConsumerPrivacyUrl: huaweiTermsUrl,
    /** The occasions on which members are asked to agree. */
    scope: ['register', 'login', 'realNameVerify'],
  },
  appid: { wechat: { h5: 'xxxxxx', web: 'xxxxxx' } },
  passwordStrength: 'medium',
  setPasswordAfterLogin: true,
} as const
