import { isKorean } from './locale'

export type Word = readonly [zh: string, ko: string]

/** In the language of the interface. A template that asks follows a language switch. */
export const shownWord = ([zh, ko]: Word): string => (isKorean() ? ko : zh)

/** For the few texts that one place has of its own. */
export const wordsOf =
  <Name extends string>(words: Readonly<Record<Name, Word>>) =>
  (name: Name): string =>
    shownWord(words[name])
