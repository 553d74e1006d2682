import { shallowReactive } from 'vue'
import type { LocaleCode } from './locale'
import type { TextTree } from './pairs'

const files: Readonly<Record<LocaleCode, () => Promise<{ default: TextTree }>>> = {
  ko: () => import('virtual:messages/ko'),
  'zh-Hans': () => import('virtual:messages/zh-Hans'),
}

/** The texts by language. One that hasn't come yet is empty; what shows its texts follows. */
export const localeMessages = shallowReactive<Record<LocaleCode | 'zh', TextTree>>({
  ko: {},
  'zh-Hans': {},
  zh: {},
})

export async function loadLanguage(locale: LocaleCode) {
  const { default: messages } = await files[locale]()
  localeMessages[locale] = messages
  if (locale === 'zh-Hans') localeMessages.zh = messages
}
