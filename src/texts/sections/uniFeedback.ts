/*
 * Lone Chinese texts for a feedback form with pictures and contact.
 */
import type { TextPairs } from '../pairs'

export const uniFeedback = {
  navigationBarTitle: '意见反馈',
  msgTitle: '问题和建议',
  imgTitle: '图片',
  contacts: '联系人',
  phone: '联系电话',
  submit: '提交',
} satisfies TextPairs
