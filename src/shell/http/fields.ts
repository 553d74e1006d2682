import { getCurrentLocale } from '~/texts/locale'

/** Fields as query or form: absent ones are left out, empty ones stay, nested ones travel as JSON. */
export function encodeFields(fields: Readonly<Record<string, unknown>>): [string, string][] {
  return Object.entries(fields)
    .filter(([, value]) => value != null)
    .map(([name, value]) => [
      name,
      typeof value === 'object' ? JSON.stringify(value) : String(value),
    ])
}

/** Servers answer in the language of the screens. The phone's own can be another one. */
export const inOwnLanguage = () => ({ 'Accept-Language': getCurrentLocale() })
