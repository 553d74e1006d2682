/*
 * Lone Chinese texts for choosing among the ways to sign in, and for when none can be fetched or
 * one fails.
 */
import type { TextPairs } from '../pairs'

export const uniQuickLogin = {
  accountLogin: '账号登录',
  SMSLogin: '验证码登录',
  wechatLogin: '微信登录',
  appleLogin: '苹果登录',
  oneClickLogin: '一键登录',
  QQLogin: 'QQ登录',
  xiaomiLogin: '小米登录',
  getProviderFail: '无法获取登录方式，请稍后重试',
  loginErr: '登录失败，请重试',
  chooseOtherLogin: '其他登录方式',
} satisfies TextPairs
