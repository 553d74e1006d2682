/*
 * Looks up members who could take over a restaurant and sends the handover to the chosen one.
 * Names, logins and numbers are masked while the rows are mapped, so memberId is what ties a shown
 * member to the later request.
 */
import { numberInOnePiece } from '~/common/phoneNumber'
import { v1PostJson, v1Request, type ApiReply } from '~/common/v1Api'
import { resolveAvatarUrl } from '../media'
import { maskIdentifier, maskMobileName } from '../names'
import { asArray, asRecord, fields, firstText, numberIn, textIn } from '../values'

/** A member who can take over a restaurant. Nobody reads a stranger's whole number. */
export interface PensionHeir {
  memberId: number
  memberName: string
  memberLogin: string
  memberMobile: string
  avatar: string
}

const mapHeir = (row: unknown): PensionHeir => ({
  memberId: numberIn(row, 'member_id'),
  memberName: maskMobileName(
    firstText(...fields(row, 'member_name', 'member_truename', 'member_login')),
  ),
  memberLogin: maskMobileName(textIn(row, 'member_login')),
  memberMobile: maskIdentifier(textIn(row, 'member_mobile')),
  avatar: resolveAvatarUrl(firstText(...fields(row, 'member_avatar', 'avatar'))),
})

/** By name or number. Where nobody is found, a number is looked for in one piece. */
export async function findPensionHeirs(keyword: string): Promise<PensionHeir[]> {
  const { data } = await v1Request(
    'member_pension',
    'transfer_member_search',
    { keyword, limit: 20 },
    { withAuth: true },
  )
  const found = asRecord(data).member_list
  // The backend may send a lone member without a list around it. If nothing was sent, the wrapped
  // undefined becomes id 0 and is filtered out.
  const heirs = (Array.isArray(found) ? asArray(found) : [found])
    .map(mapHeir)
    .filter(({ memberId }) => memberId > 0)
  // The second search gets the joined number, which must come out of numberInOnePiece unchanged:
  // that equality is what ends the recursion when nobody is found.
  const number = numberInOnePiece(keyword)
  return heirs.length || number === keyword ? heirs : findPensionHeirs(number)
}

export const handOverPensionListing = (fields: {
  items_id: number
  items_commonid: number
  target_member_id: number
}): Promise<ApiReply> =>
  v1PostJson('member_pension', 'transfer_listing_owner', fields, { withAuth: true })
