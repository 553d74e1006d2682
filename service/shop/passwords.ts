/*
 * Keeps a six-digit pay password for each member, tells whether one is set, and checks the one
 * sent with a call.
 */
import type { Member } from '../members'
import { members, ok, refuse, text, type Actions, type Call } from '../wire'
import { stateOf } from '../world'

/** Pay passwords by member. */
const passwords = stateOf(() => new Map([[101, '123456']]))

/**
 * Returns nothing: a caller gets past it only when the password matches, as refuse ends the call.
 */
export function checkPassword(call: Call, member: Member) {
  const known = passwords(call.world).get(member.member_id)
  if (!known) refuse('请先设置支付密码', '결제 비밀번호를 먼저 설정해 주세요')
  if (known !== text(call, 'password')) {
    refuse('支付密码不正确', '결제 비밀번호가 올바르지 않아요')
  }
}

export const passwordActions: Actions = {
  'member_account/get_paypwd_info': members((call, member) => ({
    data: { state: Number(passwords(call.world).has(member.member_id)) },
  })),

  'member_account/modify_paypwd': members((call, member) => {
    const password = text(call, 'password')
    // Tested as text, so 012345 keeps its zero and counts as six digits.
    if (!/^\d{6}$/.test(password) || password !== text(call, 'password1')) {
      refuse('请两次输入相同的六位数字', '같은 숫자 여섯 자리를 두 번 입력해 주세요')
    }
    passwords(call.world).set(member.member_id, password)
    return ok
  }),

  'member_buy/check_password': members((call, member) => {
    checkPassword(call, member)
    return ok
  }),
}
