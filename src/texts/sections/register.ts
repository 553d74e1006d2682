/*
 * Lone Chinese texts for a registration form that asks for the password twice.
 */
import type { TextPairs } from '../pairs'

export const register = {
  navigationBarTitle: '注册',
  usernamePlaceholder: '请输入用户名',
  nicknamePlaceholder: '请输入昵称',
  registerAndLogin: '注册并登录',
  passwordDigitsPlaceholder: '请设置密码',
  passwordAgain: '请再次输入密码',
} satisfies TextPairs
