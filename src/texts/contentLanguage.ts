import { readStored, writeStored } from '~/platform/store'

/** Posts of one language only, whatever language the screens speak. */
export type ContentLanguageFilter = 'all' | 'ko' | 'zh'

const FILTER = 'CONTENT_LANGUAGE_FILTER'

export function normalizeContentLanguageFilter(value: unknown): ContentLanguageFilter {
  const text = String(value ?? '')
    .trim()
    .toLowerCase()
  return text === 'ko' || text === 'zh' ? text : 'all'
}

export const getContentLanguageFilter = (): ContentLanguageFilter =>
  normalizeContentLanguageFilter(readStored(FILTER))

export function setContentLanguageFilter(value: unknown): ContentLanguageFilter {
  const filter = normalizeContentLanguageFilter(value)
  writeStored(FILTER, filter)
  return filter
}

/** The request field `content_lang`; empty where no filter is in force. */
export function getContentLanguageParam(): '' | 'ko' | 'zh' {
  const filter = getContentLanguageFilter()
  return filter === 'all' ? '' : filter
}
