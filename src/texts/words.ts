import { isKorean } from './locale'

type Words<Name extends string> = Readonly<Record<Name, readonly [zh: string, ko: string]>>

/** For the few texts that one place has of its own. A template that asks follows a language switch. */
export const wordsOf =
  <Name extends string>(words: Words<Name>) =>
  (name: Name): string =>
    words[name][isKorean() ? 1 : 0]
