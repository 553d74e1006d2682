/*
 * Holds the account wording as pairs of Chinese and Korean and hands out one of the two by key.
 * The language is read at each call, not when the module loads, so a caller that stores the result
 * keeps the old language after a switch.
 */
import { shownLocale } from '../../texts/locale'

/**
 * The lookup goes by position: Chinese at 0, Korean at 1. `satisfies` checks the pairs yet keeps
 * the literal keys, so an unknown key doesn't compile. The agree… entries are the pieces around
 * the two document names; Korean has its verb at the end, hence the empty first piece.
 */
const pairs = {
  welcome: ['连接你我，邻里相伴', '이웃과 지역 생활을 연결합니다'],
  username: ['账号', '아이디'],
  usernameHint: ['用户名或手机号', '아이디 또는 휴대폰 번호'],
  newUsernameHint: ['登录时使用', '로그인할 때 사용합니다'],
  nickname: ['昵称', '닉네임'],
  nicknameHint: ['邻居看到的名字', '이웃에게 보이는 이름'],
  password: ['密码', '비밀번호'],
  passwordAgain: ['再次输入密码', '비밀번호 확인'],
  oldPassword: ['当前密码', '현재 비밀번호'],
  newPassword: ['新密码', '새 비밀번호'],
  login: ['登录', '로그인'],
  register: ['注册', '회원가입'],
  registerAndLogin: ['注册并登录', '가입하고 로그인'],
  toRegister: ['还没有账号？去注册', '아직 회원이 아니세요? 회원가입'],
  toLogin: ['已有账号？去登录', '이미 회원이세요? 로그인'],
  agreeBefore: ['我已阅读并同意《', ''],
  agreement: ['服务协议', '이용약관'],
  agreeAnd: ['》和《', '과 '],
  privacy: ['隐私政策', '개인정보 처리방침'],
  agreeAfter: ['》', '을 읽고 동의합니다'],
  avatar: ['头像', '프로필 사진'],
  avatarChange: ['更换头像', '사진 변경'],
  changePassword: ['修改密码', '비밀번호 변경'],
  saved: ['已保存', '저장했습니다'],
  passwordChanged: ['密码已修改', '비밀번호를 변경했습니다'],
  missing: ['请填写这一项', '입력해 주세요'],
  wrongLogin: ['账号或密码不正确', '아이디 또는 비밀번호가 맞지 않습니다'],
  wrongPassword: ['当前密码不正确', '현재 비밀번호가 맞지 않습니다'],
  nameTaken: ['这个账号已被使用，请换一个', '이미 사용 중인 아이디입니다'],
  differs: ['两次输入的密码不一致', '비밀번호가 서로 다릅니다'],
  agreeFirst: ['请先阅读并同意', '먼저 약관에 동의해 주세요'],
  loginExpired: ['登录已过期，请重新登录', '로그인이 만료되었습니다. 다시 로그인해 주세요'],
  failed: ['没有成功，请稍后重试', '처리하지 못했습니다. 잠시 후 다시 시도해 주세요'],
} satisfies Record<string, readonly [zh: string, ko: string]>

/** In the language of the moment; a template that calls it follows a switch. */
export function accountText(key: keyof typeof pairs): string {
  // Anything but exactly 'ko' falls to Chinese: 'zh-Hans' gives index 0.
  return pairs[key][shownLocale.value === 'ko' ? 1 : 0]
}
