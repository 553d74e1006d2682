/*
 * Lone Chinese texts for closing an account, the same in both catalogs.
 */
import type { TextPairs } from '../pairs'

export const deactivate = {
  cancelText: '取消',
  nextStep: '下一步',
  navigationBarTitle: '注销账号',
} satisfies TextPairs
