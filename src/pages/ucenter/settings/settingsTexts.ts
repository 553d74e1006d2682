/*
 * Supplies the words and choices of the settings pages: biometric modes and uses, themes, and
 * labels for the account. The constant tables fix the order of the choices and the endings of
 * their text keys. Texts are looked up at each call, not once at import.
 */
import type { BiometricSettings } from '~/common/biometrics'
import type { ThemePreference } from '~/common/theme'
import type { KitUserInfo } from '~/platform/account'
import type { BiometricMode } from '~/platform/biometrics'
import { t } from '~/texts/translate'

const MODES = ['fingerPrint', 'facial'] as const
/**
 * Filters the own list, not the phone's: ['facial', 'fingerPrint'] becomes ['fingerPrint',
 * 'facial'], and a mode that isn't listed above drops out.
 */
export const biometricModes = (supported: readonly BiometricMode[]) =>
  MODES.filter((mode) => supported.includes(mode))

/**
 * The keys are fields of BiometricSettings, so a use can be saved under its key.
 */
const USES = { login: 'Login', payment: 'Payment', sensitive: 'Sensitive' } as const
export type BiometricUse = keyof typeof USES

export const biometricUses = () =>
  (Object.keys(USES) as BiometricUse[]).map((key) => ({
    key,
    title: t(`settings.biometric${USES[key]}`),
    desc: t(`settings.biometric${USES[key]}Desc`),
  }))

export function securitySummary({ login, payment, sensitive }: BiometricSettings): string {
  // Counts the uses, not the mode: a mode without any use reads like nothing set.
  const count = [login, payment, sensitive].filter(Boolean).length
  return count ? t('settings.biometricEnabledSummary', { count }) : t('settings.securitySummary')
}

const THEMES = { system: 'Auto', light: 'Light', dark: 'Dark' } as const

export const themeModeOptions = () =>
  (Object.keys(THEMES) as ThemePreference[]).map((value) => ({
    value,
    label: t(`settings.darkMode${THEMES[value]}`),
  }))

export function themeModeSummary(preference: ThemePreference, isDark: boolean): string {
  const label = t(`settings.darkMode${THEMES[preference]}`)
  // Only 'system' leaves open what is seen, so it alone gets the present look added.
  if (preference !== 'system') return label
  return `${label} · ${t(`settings.darkMode${isDark ? 'Dark' : 'Light'}`)}`
}

/**
 * 13700000101 becomes 137****0101. With seven characters or fewer, the first three and last four
 * would give away everything, so no mask is put on.
 */
const maskedMobile = (mobile: string): string =>
  mobile.length > 7 ? `${mobile.slice(0, 3)}****${mobile.slice(-4)}` : mobile

export const userLabel = ({ mobile, nickname }: KitUserInfo): string =>
  mobile || nickname || t('settings.notBound')

/** By what the member logs in. */
export const passwordAccountLabel = ({ mobile, nickname, username, uid }: KitUserInfo): string =>
  maskedMobile(mobile ?? '') || nickname || username || uid || t('settings.notBound')
