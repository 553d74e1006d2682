import { writeStored } from '~/platform/store'
import { loadLanguage } from '~/texts/languages'
import { LANGUAGE_KEY, type LocaleCode } from '~/texts/locale'
import { browserStorage, storePrefix } from './device/store'

const isFirstStart = (): boolean =>
  !Object.keys(browserStorage()).some((name) => name.startsWith(storePrefix))

/** A phone in Korean starts in Korean, any other in Chinese. From then on the member's choice counts. */
export function chooseFirstLanguage() {
  if (isFirstStart() && /^ko\b/i.test(navigator.language)) writeStored(LANGUAGE_KEY, 'ko')
}

/** Far enough behind the start to take nothing from it. */
const SECOND_LANGUAGE_MS = 3000

/** Resolves when the app can speak. The other language follows: some texts are read in both. */
export async function loadTexts(locale: LocaleCode) {
  const other = locale === 'ko' ? 'zh-Hans' : 'ko'
  await loadLanguage(locale).catch(() => loadLanguage(other))
  setTimeout(() => void loadLanguage(other).catch(() => {}), SECOND_LANGUAGE_MS)
}
