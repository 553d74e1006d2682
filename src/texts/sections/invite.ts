/*
 * One lone Chinese text, found at `invite.download` in both catalogs.
 */
import type { TextPairs } from '../pairs'

export const invite = {
  download: '下载',
} satisfies TextPairs
