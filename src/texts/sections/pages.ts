/*
 * Names the five tabs; catalogs.ts also lists them by whole key.
 */
import type { TextPairs } from '../pairs'

export const pages = {
  title: {
    home: ['闲置', '중고'],
    community: ['社区', '주변'],
    mall: ['商城', '쇼핑'],
    message: ['消息', '알림'],
    mine: ['我的', '마이'],
  },
} satisfies TextPairs
