/*
 * Holds one lone Chinese title for the reading history.
 */
import type { TextPairs } from '../pairs'

export const newsLog = {
  navigationBarTitle: '阅读记录',
} satisfies TextPairs
