/*
 * Lone Chinese texts for signing in with a password, by user name or phone number.
 */
import type { TextPairs } from '../pairs'

export const pwdLogin = {
  pwdLogin: '密码登录',
  placeholder: '请输入用户名或手机号',
  passwordPlaceholder: '请输入密码',
  verifyCodePlaceholder: '请输入验证码',
  login: '登录',
  forgetPassword: '忘记密码',
  register: '注册',
} satisfies TextPairs
