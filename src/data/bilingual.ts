import { unescapeText } from '~/common/documents'
import { hasHangul, isKorean } from '~/texts/locale'
import { regionKoreanNames } from './knownRegions'
import { textOf } from './values'

const isChinese = (text: string): boolean => !hasHangul(text) && /\p{Script=Han}/u.test(text)

/**
 * Chinese and Korean in one text stand on the two sides of a bar, sometimes of a comma. Titles hold
 * commas of their own: one parts the languages only with Korean on one side and Chinese alone on
 * the other. The Chinese side comes first in the result.
 */
function languageParts(text: string): string[] {
  if (text.includes('|')) return text.split('|')
  const pieces = text.split(',')
  const turn = pieces.findIndex((piece) => hasHangul(piece) !== hasHangul(pieces[0]))
  if (turn < 0) return [text]
  const sides = [pieces.slice(0, turn).join(','), pieces.slice(turn).join(',')]
  const chinese = sides.find(isChinese)
  const korean = sides.find(hasHangul)
  return chinese === undefined || korean === undefined ? [text] : [chinese, korean]
}

/** By position: the second half in Korean, else the first. For names of categories. */
export function pickLocaleHalf(value: unknown): string {
  const text = textOf(value).trim()
  const parts = languageParts(text).map((part) => part.trim())
  return parts[isKorean() ? 1 : 0] || parts.find(Boolean) || text
}

/** By script: whichever part is written in the language in force. For texts of the shop. */
export function pickLocalizedText(value: unknown): string {
  const text = textOf(value).trim()
  const parts = languageParts(text)
    .map((part) => part.trim())
    .filter(Boolean)
  const chosen = isKorean()
    ? (parts.find(hasHangul) ?? parts[1])
    : parts.find((part) => !hasHangul(part))
  return chosen ?? parts[0] ?? text
}

/** By position, at a bar alone. For names of customer service, which hold commas of their own. */
export function supportLocalizedName(value: unknown): string {
  const text = unescapeText(value).trim()
  const parts = text.split('|').map((part) => part.trim())
  return parts[isKorean() ? 1 : 0] || parts.find(Boolean) || text
}

/** Both names of a place. The Korean one may come from our own table, else it is the Chinese one. */
export function splitBilingualName(value: unknown): { nameZh: string; nameKo: string } {
  const [nameZh = '', nameKo] = textOf(value)
    .split('|')
    .map((part) => part.trim())
    .filter(Boolean)
  return { nameZh, nameKo: nameKo ?? regionKoreanNames[nameZh] ?? nameZh }
}

/** Of several Chinese names with one Korean name, the first in the table counts. */
const regionChineseNames = new Map(
  Object.entries(regionKoreanNames)
    .map(([nameZh, nameKo]) => [nameKo, nameZh] as const)
    .reverse(),
)

/** House numbers are written with bars, too: "3栋|2单元|201". */
function isOneName(word: string): boolean {
  const [first = '', second, ...others] = new Set(word.split('|').filter(Boolean))
  return second === undefined || (isChinese(first) && hasHangul(second) && !others.length)
}

/**
 * A place in the language of the screen: members write it in their own. Names that the region
 * doesn't know, such as those of streets, stay as they are.
 */
export const localizePlace = (place: string): string =>
  place
    .split(/\s+/)
    .map((word) => {
      if (!isOneName(word)) return word
      const { nameZh, nameKo } = splitBilingualName(word)
      return isKorean() ? nameKo : (regionChineseNames.get(nameZh) ?? nameZh)
    })
    .filter(Boolean)
    .join(' ')

/** Whether the region has a place of this name, in whichever language. */
export const isRegionName = (name: string): boolean =>
  regionChineseNames.has(splitBilingualName(name).nameKo)

/** Whether two words name one place, each in its own language, with 市 or 县 behind it or without. */
export function isSamePlace(one: string, other: string): boolean {
  const namesOf = (word: string) =>
    (isOneName(word) ? Object.values(splitBilingualName(word)) : [word]).map((name) =>
      name.replace(/[市县시현]$/, ''),
    )
  return namesOf(one).some((name) => namesOf(other).includes(name))
}
