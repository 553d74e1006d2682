import { plainDigits } from '~/common/amount'
import { isAhead } from '~/common/dates'
import type { PublishMediaItem } from '~/data/publishMedia'
import { findBannedWord } from '~/data/safety/bannedWords'
import type { Check } from './publishKind'
import { word } from './words'

/** Something has to stand there. The row says so in short, the toast says `text`. */
export const needed = (row: string, value: unknown, text: string): Check => ({
  row,
  wrong: !value,
  text,
  note: word('missing'),
})

/** "8万" is no number: it would be stored as 0. */
export const numeric = (row: string, typed: string, text: string): Check => ({
  row,
  wrong: typed !== '' && !/^-?\d+(\.\d+)?$/.test(plainDigits(typed)),
  text,
  note: word('noNumber'),
})

/** A day that isn't over: a form may stand open past midnight. */
export const dayAhead = (row: string, day: string, text: string): Check => ({
  row,
  wrong: !isAhead(day),
  text,
  note: word(day ? 'over' : 'missing'),
})

/** Whatever is sent must have arrived: `text` looks up "uploadPending" and "uploadFailed". */
export function uploaded(
  row: string,
  media: readonly PublishMediaItem[],
  text: (name: string) => string,
): Check[] {
  const isAny = (status: PublishMediaItem['uploadStatus']) =>
    media.some(({ uploadStatus }) => uploadStatus === status)
  return [
    { row, wrong: isAny('uploading'), text: text('uploadPending') },
    { row, wrong: isAny('fail'), text: text('uploadFailed') },
  ]
}

/** What others will read, by the row where it was written, which names the word that can't stay. */
export const wellSpoken = (texts: Readonly<Record<string, string>>): Check[] =>
  Object.entries(texts).map(([row, written]) => {
    const found = findBannedWord(written)
    const note = word('bannedWord').replace('{word}', found)
    return { row, wrong: found !== '', text: word('banned'), note }
  })
