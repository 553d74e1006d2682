/*
 * Lone Chinese texts for following and for content that fails to load.
 */
import type { TextPairs } from '../pairs'

export const listDetail = {
  follow: '关注',
  newsErr: '无法加载内容，请返回重试',
} satisfies TextPairs
