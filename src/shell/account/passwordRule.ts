import { loginConfig } from '~/config/login'
import { isKorean } from '~/texts/locale'

/** How long a password is at least, and how many of letters, digits and signs it mixes. */
const rules = {
  weak: { length: 6, kinds: 1 },
  medium: { length: 8, kinds: 2 },
  strong: { length: 8, kinds: 3 },
}

const { length, kinds } = rules[loginConfig.passwordStrength]

export function isStrongEnough(password: string): boolean {
  const found = [/\p{L}/u, /\d/, /[^\p{L}\d\s]/u].filter((kind) => kind.test(password))
  return password.length >= length && found.length >= kinds
}

/** The rule in one line, as help and as the message for a password that breaks it. */
export function passwordRule(): string {
  if (isKorean()) {
    return `${length}자 이상, 영문·숫자·기호 중 ${kinds}가지 이상을 섞어 주세요`
  }
  return `至少 ${length} 位，字母、数字、符号至少包含 ${kinds} 种`
}
