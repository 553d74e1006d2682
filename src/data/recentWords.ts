import { ownList } from './ownStore'
import { firstText } from './values'

const MOST_WORDS = 10

/** What a member has searched for, the newest first. */
export function recentWords(name: 'HOME_RECENT_SEARCH' | 'MALL_RECENT_SEARCH') {
  const stored = ownList(name, { fromGuest: true })
  const read = (): string[] =>
    stored
      .read()
      .map((word) => firstText(word))
      .filter(Boolean)
  return {
    read,
    /** Puts a word in front and answers the list. */
    add(word: string): string[] {
      const words = [word, ...read().filter((each) => each !== word)].slice(0, MOST_WORDS)
      stored.write(words)
      return words
    },
    clear: () => stored.write([]),
  }
}
