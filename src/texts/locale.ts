import { customRef } from 'vue'
import type { AppObject } from '~/platform/app'
import { platform } from '~/platform/current'
import { readStoredText } from '~/platform/store'

export type LocaleCode = 'ko' | 'zh-Hans'

/** Each language as its own speakers call it: they find the way back from the other one. */
export const ownLanguageNames: Readonly<Record<LocaleCode, string>> = {
  ko: '한국어',
  'zh-Hans': '中文',
}

/** Where the phone keeps the language of the screens. */
export const LANGUAGE_KEY = 'CURRENT_LANG'

export function normalizeLocale(value: unknown): LocaleCode {
  const text = value == null ? '' : String(value).trim().toLowerCase()
  return text.startsWith('ko') ? 'ko' : 'zh-Hans'
}

const getStoredLocale = (): LocaleCode => normalizeLocale(readStoredText(LANGUAGE_KEY))

function getAppInstance(): AppObject | undefined {
  try {
    return platform().app
  } catch {
    return undefined
  }
}

/** The language in force. Requests, texts and templates all follow it. */
export function getCurrentLocale(): LocaleCode {
  return normalizeLocale(getAppInstance()?.globalData?.locale || readStoredText(LANGUAGE_KEY))
}

export const isKorean = (): boolean => getCurrentLocale() === 'ko'

/** The same as a cell, for whoever keeps the language in one. */
export const shownLocale = customRef<LocaleCode>(() => ({
  get: getCurrentLocale,
  set(locale) {
    const data = getAppInstance()?.globalData
    if (data) data.locale = locale
  },
}))

interface LocaleHolder {
  locale?: unknown
  global?: { locale?: unknown }
}

const isCell = (value: unknown): value is { value: unknown } =>
  typeof value === 'object' && value !== null && 'value' in value

function putLocale(holder: { locale?: unknown }, locale: LocaleCode) {
  if (isCell(holder.locale)) holder.locale.value = locale
  else if (holder.locale == null || typeof holder.locale === 'string') holder.locale = locale
}

/** Puts a locale (by default the stored one) into force on the translation service and the app. */
export function applyI18nLocale(i18n?: LocaleHolder | null, locale?: unknown): LocaleCode {
  const resolved = locale ? normalizeLocale(locale) : getStoredLocale()
  if (i18n) {
    if (i18n.global && i18n.global.locale != null) putLocale(i18n.global, resolved)
    if ('locale' in i18n) putLocale(i18n, resolved)
  }
  const data = getAppInstance()?.globalData
  if (data) {
    data.locale = resolved
    if (i18n) data.$i18n = i18n
  }
  return resolved
}

export function hasHangul(text: unknown): boolean {
  return /[\u3131-\u3163\uac00-\ud7a3]/.test(text == null ? '' : String(text))
}

/** What members write has its own language, whichever the page speaks: it breaks lines in its own way. */
export const languageOf = (text: string): LocaleCode => (hasHangul(text) ? 'ko' : 'zh-Hans')
