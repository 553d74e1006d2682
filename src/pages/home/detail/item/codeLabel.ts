import { t } from '~/texts/translate'

/** The text of a code that a form has stored; nothing for a code that nobody knows. */
export function codeLabel(group: string, code: string): string {
  const key = `publish.form.${group}.${code}`
  const text = code ? t(key) : key
  return text === key ? '' : text
}
