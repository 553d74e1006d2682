/*
 * Asks for the language, the content filter or the theme in an action sheet and hands the answer
 * to the shared preferences. Each question goes through choose, which turns the tapped position
 * back into a value, and changes nothing when there is none. The current texts come from the same
 * tables as the sheet's, so a drawer row and its question use the same words.
 */
import { switchAppLanguage, switchContentLanguage, switchTheme } from '~/common/preferences'
import { getThemePreference } from '~/common/theme'
import { platform } from '~/platform/current'
import { getContentLanguageFilter, type ContentLanguageFilter } from '~/texts/contentLanguage'
import { getCurrentLocale, ownLanguageNames, type LocaleCode } from '~/texts/locale'
import { t } from '~/texts/translate'
import { themeModeOptions } from '../settings/settingsTexts'

/**
 * From a code to the last part of its text key: zh-Hans reads settings.languages.chineseSimple.
 */
const languages = { ko: 'korean', 'zh-Hans': 'chineseSimple' } as const
const filters = { all: 'all', zh: 'chineseOnly', ko: 'koreanOnly' } as const

const languageText = (locale: LocaleCode) => t(`settings.languages.${languages[locale]}`)
const filterText = (filter: ContentLanguageFilter) =>
  t(`settings.contentLanguages.${filters[filter]}`)

export const currentLanguage = (): string => languageText(getCurrentLocale())
export const currentContentLanguageFilter = (): string => filterText(getContentLanguageFilter())

async function choose<Value extends string>(
  values: readonly Value[],
  textOf: (value: Value) => string,
): Promise<Value | undefined> {
  // The sheet answers with a position, so the texts must stay in the order of the values. A
  // position outside the list, such as -1, gives undefined, which callers take as no choice.
  return values[await platform().feedback.actionSheet(values.map(textOf))]
}

/** Whoever can't read the present language finds their own by its own name. */
export async function changeLanguage() {
  const locale = await choose(['ko', 'zh-Hans'] as const, (each) =>
    each === getCurrentLocale()
      ? languageText(each)
      : `${languageText(each)} · ${ownLanguageNames[each]}`,
  )
  if (locale) await switchAppLanguage(locale)
}

export async function changeContentLanguageFilter() {
  const filter = await choose(['all', 'zh', 'ko'] as const, filterText)
  if (!filter) return
  // Set before the relaunch, so that the home page starts with the new filter.
  switchContentLanguage(filter)
  await platform().router.relaunch('/pages/home/index')
}

/**
 * The options are asked for at each call, not kept, so their labels can follow a change of
 * language. A preference without an option gives an empty text.
 */
const themeText = (preference: string) =>
  themeModeOptions().find(({ value }) => value === preference)?.label ?? ''
export const currentTheme = (): string => themeText(getThemePreference())

export async function changeTheme() {
  const preference = await choose(
    themeModeOptions().map(({ value }) => value),
    themeText,
  )
  if (preference) switchTheme(preference)
}
