/*
 * Pairs for managing a group, whose title can take its `{name}`.
 */
import type { TextPairs } from '../pairs'

export const groupManage = {
  pageTitle: ['群管理', '카페 관리'],
  pageTitleWithName: ['{name}管理', '{name} 관리'],
  action: ['管理', '관리'],
} satisfies TextPairs
