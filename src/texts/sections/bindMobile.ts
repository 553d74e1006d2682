/*
 * Holds one lone Chinese title, which both catalogs carry unchanged.
 */
import type { TextPairs } from '../pairs'

export const bindMobile = {
  navigationBarTitle: '绑定手机号',
} satisfies TextPairs
