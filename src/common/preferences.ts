import { events } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { writeStored } from '~/platform/store'
import { setContentLanguageFilter } from '~/texts/contentLanguage'
import { loadLanguage } from '~/texts/languages'
import { applyI18nLocale, getCurrentLocale, LANGUAGE_KEY, normalizeLocale } from '~/texts/locale'
import { i18n, t } from '~/texts/translate'
import { applyAppTheme, saveThemePreference } from './theme'

// What a member sets for the whole app. Each choice is stored, put into force and told to all pages.

export function switchTheme(value: unknown) {
  const themePreference = saveThemePreference(value)
  const theme = applyAppTheme(themePreference)
  const { globalData } = platform().app
  globalData.theme = theme
  globalData.themePreference = themePreference
  emitEvent(events.theme, theme)
  return theme
}

export function switchContentLanguage(value: unknown) {
  const filter = setContentLanguageFilter(value)
  emitEvent(events.contentLanguage, filter)
  return filter
}

/** Starts the app anew at this tab, so that every page is built in the new language. */
export async function switchAppLanguage(value: unknown, startPage = '/pages/home/index') {
  const locale = normalizeLocale(value)
  try {
    await loadLanguage(locale)
  } catch {
    return toast(t('common.failed'))
  }
  // The one in force already, or a second tap.
  if (locale === getCurrentLocale()) return
  writeStored(LANGUAGE_KEY, locale)
  applyI18nLocale(i18n, locale)
  const { device, router } = platform()
  device.setShellLocale?.(locale)
  emitEvent(events.appLanguage, locale)
  await router.relaunch(startPage)
}
