import type { CafeManageMember, CafeManageMeta } from '~/data/community/memberships/manage'

type Viewer = Pick<
  CafeManageMeta,
  'viewerRole' | 'viewerMemberId' | 'canAssignManager' | 'canRemoveMembers'
>
type Row = Pick<CafeManageMember, 'id' | 'role'>

/** Nobody can remove the owner or themselves, or change these roles. */
const isOther = ({ viewerMemberId }: Viewer, { id, role }: Row): boolean =>
  id > 0 && id !== viewerMemberId && role !== 'owner'

export const canSetManager = (viewer: Viewer, member: Row): boolean =>
  viewer.canAssignManager && isOther(viewer, member)

/** The owner can remove managers, too. Everybody else can only remove plain members. */
export function canRemove(viewer: Viewer, member: Row): boolean {
  if (!isOther(viewer, member)) return false
  if (viewer.viewerRole === 'owner') return true
  return member.role === 'member' && (viewer.viewerRole === 'manager' || viewer.canRemoveMembers)
}
