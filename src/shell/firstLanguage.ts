import { writeStored } from '~/platform/store'
import { loadLanguage } from '~/texts/languages'
import { getCurrentLocale, LANGUAGE_KEY, type LocaleCode } from '~/texts/locale'
import { browserStorage, storePrefix } from './device/store'

const isFirstStart = (): boolean =>
  !Object.keys(browserStorage()).some((name) => name.startsWith(storePrefix))

/** A phone in Korean starts in Korean, any other in Chinese. From then on the member's choice counts. */
export function chooseFirstLanguage() {
  if (isFirstStart() && /^ko\b/i.test(navigator.language)) writeStored(LANGUAGE_KEY, 'ko')
}

const otherThan = (locale: LocaleCode): LocaleCode => (locale === 'ko' ? 'zh-Hans' : 'ko')

/** Resolves when the app can speak. A member who can't read the other language isn't helped by it. */
export const loadTexts = (locale: LocaleCode): Promise<void> =>
  loadLanguage(locale).catch(() => loadLanguage(locale))

/** Some texts are read in both languages. */
export const loadOtherTexts = (): Promise<void> =>
  loadLanguage(otherThan(getCurrentLocale())).catch(() => {})
