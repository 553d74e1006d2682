/*
 * Lone Chinese texts for signing in by phone number and code.
 */
import type { TextPairs } from '../pairs'

export const login = {
  phoneLogin: '手机号登录',
  phoneLoginTip: '新手机号验证后会自动注册',
  getVerifyCode: '获取验证码',
} satisfies TextPairs
