/*
 * Holds one title, worded like `messageCenter.title` but changed separately.
 */
import type { TextPairs } from '../pairs'

export const message = {
  title: ['消息', '알림'],
} satisfies TextPairs
