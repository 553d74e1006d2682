import type { RECENT_WORDS } from '~/common/lastMember'
import { ownList } from './ownStore'
import { firstText } from './values'

const MOST_WORDS = 10

/** What a member has searched for, the newest first. */
export function recentWords(name: (typeof RECENT_WORDS)[number]) {
  const stored = ownList(name, { fromGuest: true })
  const newest = (words: readonly unknown[]): string[] =>
    [...new Set(words.map((word) => firstText(word)))].filter(Boolean).slice(0, MOST_WORDS)
  return {
    read: () => newest(stored.read()),
    /** Puts a word in front and answers the list. */
    add(word: string): string[] {
      const words = newest([word, ...stored.read()])
      stored.write(words)
      return words
    },
    clear: stored.clear,
  }
}
