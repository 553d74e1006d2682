/*
 * Lone Chinese texts for sending a code to a phone.
 */
import type { TextPairs } from '../pairs'

export const smsCode = {
  resendVerifyCode: '重新发送',
  phoneErrTip: '手机号不正确，请检查后重新输入',
  sendSuccessTip: '验证码已发送',
} satisfies TextPairs
