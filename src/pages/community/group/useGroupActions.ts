/*
 * Carries out what a member does on a group's page and shows the result without waiting for a new
 * load. Each action runs under a key: joining and leaving share one, all reviews share another,
 * and every new friend has their own. `change` puts the backend's answer into the shown group, and
 * joining, leaving and approving then load the page again. The phone's own notes of joined groups
 * and added friends are kept in step.
 */
import { useMemberAction } from '~/common/memberAction'
import { keepAsFriend } from '~/data/addedFriends'
import type { GroupMember } from '~/data/community/groups/group'
import {
  joinGroup,
  leaveGroup,
  reviewJoin,
  type Decision,
} from '~/data/community/memberships/changes'
import type { JoinRequest } from '~/data/community/memberships/joinRequest'
import { keepAsJoined } from '~/data/community/memberships/joinedGroups'
import { requestFriendAdd } from '~/data/friends'
import { isOwnSafetyTarget } from '~/data/safety/matching'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { Group } from './fetchGroup'
import { isPending, membershipAfterJoin } from './membership'
import type { GroupPage } from './useGroup'

/** What members do on the page of a group: join and leave it, let others in, and make friends. */
export function useGroupActions({ group, change, reload }: GroupPage) {
  const { run, isBusy } = useMemberAction('')
  /** Guests are told that they have to log in, and stay on the page. */
  const act = (key: string, task: () => Promise<void>, failed = t('common.failed')) =>
    run(key, task, {
      failed,
      guestText: t('mine.notLogged'),
      renew: reload,
    })

  const join = ({ target, memberCount }: Group) =>
    act('membership', async () => {
      const answer = await joinGroup(target)
      const membership = membershipAfterJoin(answer)
      const isJoined = membership === 'joined'
      // A request that still waits is noted as not joined, since the note stands for real members
      // only.
      keepAsJoined(target, isJoined)
      // With 41 members, joining shows 42, or 80 if the answer says 80. While the request waits it
      // stays 41. Changing this before the reload keeps the result on the page even if the reload
      // fails.
      change({
        membership,
        memberCount: isJoined ? answer.memberCount || memberCount + 1 : memberCount,
      })
      // An unknown state above 2 makes the member wait, but shows neither toast.
      if (isJoined) toast(t('groupMain.joinSuccess'), { icon: 'success' })
      else if (isPending(answer)) toast(t('groupMain.joinRequestSubmitted'))
      await reload()
    })

  const leave = ({ target, memberCount }: Group) =>
    act(
      'membership',
      async () => {
        const answer = await leaveGroup(target)
        keepAsJoined(target, false)
        change({ membership: 'none', memberCount: answer.memberCount || memberCount })
        toast(t('groupMain.leaveSuccess'))
        await reload()
      },
      t('groupMain.leaveFailed'),
    )

  return {
    isJoining: () => isBusy('membership'),

    // Somebody who waits only gets a toast and sends nothing. On a video there is no group, so
    // nothing happens.
    async joinOrLeave() {
      const { value: known } = group
      if (known?.membership === 'waiting') toast(t('groupMain.joinPendingTip'))
      else if (known) await (known.membership === 'joined' ? leave(known) : join(known))
    },

    isReviewing: () => isBusy('review'),

    // One key for all requests means one review at a time. A second tap meanwhile is dropped, not
    // queued.
    review: (request: JoinRequest, decision: Decision) =>
      act('review', async () => {
        const { value: known } = group
        if (!known || !request.id) return
        const answer = await reviewJoin(known.target, request.id, decision)
        // It may have been loaded anew meanwhile.
        const now = group.value ?? known
        // Starts from the group as it is now. The list from before the call could bring back
        // requests that a reload has already removed.
        const requests = now.requests.filter(({ id }) => id !== request.id)
        const memberCount = answer.memberCount || now.memberCount
        // The number follows the list: with two waiting, one answer leaves 1.
        change({ requests, pendingCount: requests.length, memberCount })
        toast(t(`groupMain.${decision === 'approve' ? 'approveSuccess' : 'rejectSuccess'}`))
        // Only an approval adds somebody to the members, and their row comes with the reload.
        if (decision === 'approve') await reload()
      }),

    // Offers neither friends, blocked members nor the viewer, and no member without an id.
    canAdd: ({ id, uniUid, friendStatus }: GroupMember): boolean =>
      id > 0 &&
      !['accepted', 'blocked'].includes(friendStatus) &&
      !isOwnSafetyTarget({ memberId: id, uniUid }),

    isAdding: ({ id }: GroupMember) => isBusy(`friend ${id}`),

    addFriend: ({ id }: GroupMember) =>
      act(
        `friend ${id}`,
        async () => {
          const { value: known } = group
          if (!known) return
          const { friendAlias, friendStatus } = await requestFriendAdd({
            member_id: id,
            source_type: known.isCafe ? 'cafe' : 'group',
            source_id: known.cafeId || known.target.targetId,
          })
          // fetchGroup reads this note on the next load, so the member stays a friend even if the
          // group's list doesn't say so yet.
          keepAsFriend(id, true)
          // The request went through, so "none" in the answer is shown as accepted. Another status
          // is taken as it is.
          const status = friendStatus === 'none' ? 'accepted' : friendStatus
          // Others may have been added meanwhile.
          const members = (group.value ?? known).members.map((member) =>
            member.id === id ? { ...member, friendAlias, friendStatus: status } : member,
          )
          change({ members })
          toast(t('friendManage.addSuccess'))
        },
        t('friendManage.addFailed'),
      ),
  }
}
