/*
 * Tells whether the member has a pay password, sets one and checks one, each by a signed-in POST.
 * Setting and checking test the form first; as they are async, a malformed password gives a
 * rejected promise and no request.
 */
import { ApiError, type ApiReply } from '~/common/v1Api'
import { t } from '~/texts/translate'
import { asRecord, toBool } from '~/data/values'
import { requestMallApi } from '../request'

const member = { post: true, auth: true }

/** Whether the member has set one. */
export async function fetchPayPasswordState(): Promise<{ hasPassword: boolean }> {
  const { data } = await requestMallApi('member_account', 'get_paypwd_info', {}, member)
  return { hasPassword: toBool(asRecord(data).state) }
}

/**
 * Blanks around the digits are dropped before the test, so ' 246810 ' passes as '246810'.
 * `refusalKey` picks the text of the error.
 */
function sixDigits(password: string, refusalKey: string): string {
  const digits = password.trim()
  if (!/^\d{6}$/.test(digits)) throw new ApiError(t(refusalKey))
  return digits
}

export async function setPayPassword(input: string): Promise<ApiReply> {
  const password = sixDigits(input, 'mall.api.passwordFormat')
  const params = { password, password1: password }
  return requestMallApi('member_account', 'modify_paypwd', params, member)
}

/** Rejects with the backend's text when the password is wrong. */
export async function verifyPayPassword(input: string): Promise<ApiReply> {
  const password = sixDigits(input, 'mall.api.passwordRequired')
  return requestMallApi('member_buy', 'check_password', { password }, member)
}
