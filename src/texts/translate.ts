import type { TextKey } from './catalogs'
import { localeMessages } from './languages'
import { getCurrentLocale, normalizeLocale, shownLocale } from './locale'
import type { TextTree } from './pairs'

export type TextParams = Readonly<Record<string, unknown>>

/** A key written out has to exist; one put together from parts has to be able to. */
type Known<Keys, Key> = Key extends Keys | '' ? Key : Extract<Keys, Key> extends never ? Keys : Key

function findNode(tree: TextTree, key: string): string | TextTree | undefined {
  let node: string | TextTree | undefined = tree
  for (const name of key.split('.').filter(Boolean)) {
    if (typeof node !== 'object' || !Object.hasOwn(node, name)) return undefined
    node = node[name]
  }
  return node
}

/** The text at a dotted path; empty for a missing key and for a whole group. */
function lookupMessage(tree: TextTree, key: string): string {
  const node = findNode(tree, key)
  return typeof node === 'string' ? node : ''
}

function fill(text: string, params: TextParams | null | undefined): string {
  if (!params) return text
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(params, name) ? String(params[name]) : placeholder,
  )
}

/** The text in the current language, else in Chinese, else the key itself: callers test for that. */
export function translateText(key: string, params?: TextParams | null, locale?: unknown): string {
  if (!key) return ''
  const code = locale ? normalizeLocale(locale) : getCurrentLocale()
  const korean = code === 'ko' ? lookupMessage(localeMessages.ko, key) : ''
  return fill(korean || lookupMessage(localeMessages['zh-Hans'], key) || key, params)
}

/** For what members read: here a text that is empty on purpose stays empty. */
export function t<Key extends string>(
  key: Known<TextKey, Key>,
  params?: TextParams | null,
): string {
  const isEmpty = findNode(localeMessages[getCurrentLocale()], key) === ''
  return isEmpty ? '' : translateText(key, params)
}

/** The translation service that screens and the chat module share. */
export const i18n = {
  global: { locale: shownLocale, messages: localeMessages, t },
  locale: shownLocale,
  t,
}
