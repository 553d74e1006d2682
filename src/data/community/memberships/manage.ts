/*
 * Fetches what the page for managing a cafe needs: its members with their roles, the viewer's role
 * and the viewer's permissions. One call brings it all, and the mappers turn it into a
 * CafeManageMeta. Permissions come from the reply where it names them and are derived from the
 * viewer's role where it doesn't.
 */
import { v1Request } from '~/common/v1Api'
import {
  asArray,
  asRecord,
  hasOwnKey,
  numberIn,
  textIn,
  toNumber,
  type LooseRecord,
} from '~/data/values'
import { mapCommunityPerson, type CommunityPerson } from '../people'

export interface CafeManageMember extends CommunityPerson {
  id: number
  /** "owner", "manager" or "member". */
  role: string
}

const mapCafeManageMember = (row: unknown): CafeManageMember => ({
  ...mapCommunityPerson(row),
  id: numberIn(row, 'member_id', 'id'),
  role: textIn(row, 'member_role') || 'member',
})

/** Who runs a cafe, and what the viewer may do there. */
export interface CafeManageMeta {
  cafeName: string
  /** 0 without a local group. */
  localGroupId: number
  members: CafeManageMember[]
  viewerRole: string
  viewerMemberId: number
  canAssignManager: boolean
  canManageNotice: boolean
  canReviewJoinRequests: boolean
  canRemoveMembers: boolean
  pendingJoinCount: number
}

function mapCafeManageMeta(value: unknown): CafeManageMeta {
  const data: LooseRecord = asRecord(value)
  const info = data.cafe_info
  // A reply without a role makes the viewer a plain member, who gets none of the permissions by
  // default.
  const viewerRole = textIn(data, 'viewer_role') || 'member'
  // The role counts only for a permission that the reply leaves out. An owner with
  // can_assign_manager 0 may not assign managers, while a manager whose reply has no
  // can_remove_members may still remove members, though the other three permissions stay off.
  const isOwner = viewerRole === 'owner'
  /** What the reply says holds, whatever the viewer is. */
  const may = (name: string, otherwise: boolean) =>
    hasOwnKey(data, name) ? toNumber(data[name]) === 1 : otherwise
  return {
    cafeName: textIn(info, 'cafe_name'),
    localGroupId: numberIn(data, 'local_group_id') || numberIn(info, 'local_group_id'),
    members: asArray(data.member_list).map(mapCafeManageMember),
    viewerRole,
    viewerMemberId: numberIn(data, 'viewer_member_id', 'member_id'),
    canAssignManager: may('can_assign_manager', isOwner),
    canManageNotice: may('can_manage_notice', isOwner),
    canReviewJoinRequests: may('can_review_join_requests', isOwner),
    canRemoveMembers: may('can_remove_members', isOwner || viewerRole === 'manager'),
    pendingJoinCount: numberIn(data, 'pending_join_count'),
  }
}

export async function fetchCafeManageMeta(cafeId: number): Promise<CafeManageMeta> {
  const params = { cafe_id: cafeId }
  const { data } = await v1Request('member_community_hub', 'cafe_manage_meta', params, {
    withAuth: true,
  })
  return mapCafeManageMeta(data)
}
