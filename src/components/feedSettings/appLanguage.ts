import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { writeStored } from '~/platform/store'
import { applyI18nLocale, type LocaleCode } from '~/texts/locale'
import { i18n } from '~/texts/translate'

/** Starts the app anew at this page, so that every page is built in the new language. */
export async function switchAppLanguage(locale: LocaleCode, startPage: string) {
  const { device, router } = platform()
  writeStored('CURRENT_LANG', locale)
  applyI18nLocale(i18n, locale)
  device.setShellLocale?.(locale)
  emitEvent('changeLanguage', locale)
  await router.relaunch(startPage)
}
