/*
 * Loads the members, join requests and rights of one cafe, and runs the changes that a viewer can
 * make to them. The page's address gives the ids, `reload` fetches into `managed`, and the title,
 * the rights and the texts are derived from there. Reviewing, naming a manager and removing go
 * through `run`, each under its own key, which the matching `isBusy` call asks about. After a
 * change has succeeded the data is loaded again, so what shows comes from the backend.
 */
import { computed, ref, watchEffect } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { useMemberData } from '~/common/memberData'
import { asRecord, failureText } from '~/common/records'
import { decodedText } from '~/common/text'
import {
  reviewJoin,
  saveCafeNotice,
  setCafeManager,
  type Decision,
} from '~/data/community/memberships/changes'
import type { JoinRequest } from '~/data/community/memberships/joinRequest'
import type { CafeManageMember } from '~/data/community/memberships/manage'
import { removalFailureText, removeGroupMember } from '~/data/community/memberships/removal'
import { numberIn, textIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { fetchManaged } from './fetchManaged'
import { canRemove, canSetManager } from './rights'
import { word } from './words'

/** A cafe as its owner and its managers see it. */
export function useGroupManage() {
  const { bars } = usePage()
  const cafeId = ref(0)
  const openedName = ref('')
  // A plain variable is enough, since nothing on the page is computed from it; the loader reads it
  // at each fetch.
  let openedGroupId = 0
  const {
    data: managed,
    state,
    error,
    isGuest,
    reload,
  } = useMemberData(
    async () => (cafeId.value ? fetchManaged(cafeId.value, openedGroupId) : undefined),
    (failure) => {
      // Without a list, the page itself shows why there is none.
      if (managed.value || !refusal.value) {
        // The failure's own message goes before the general text.
        toast(failureText(failure, 'message') || word('loadFailed'))
      }
    },
  )
  /** Why the viewer may not manage this cafe. Trying again wouldn't help. */
  const refusal = computed(() => {
    // Being a guest is checked first, so a guest is asked to log in whatever the last error says.
    if (isGuest.value) return t('mine.notLogged')
    // Only an error marked `isApiError` counts as a refusal. Any other failure gives an empty
    // text, and `state` below then stays as the loader reports it.
    return asRecord(error.value).isApiError ? failureText(error.value, 'message') : ''
  })

  onPageLoad((query) => {
    // Both ids must be set before `reload`, because the loader reads them when it runs. A `cafeId`
    // of 0 makes it return undefined without fetching.
    cafeId.value = numberIn(query, 'cafeId')
    openedGroupId = numberIn(query, 'groupId')
    openedName.value = decodedText(textIn(query, 'cafeName'))
    void reload()
  })
  watchEffect(() => {
    // The name from the address fills the title until the loaded one is there. If what is left is
    // blank after trimming, the title goes without a name.
    const name = (managed.value?.cafeName || openedName.value).trim()
    bars.setTitle(name ? t('groupManage.pageTitleWithName', { name }) : t('groupManage.pageTitle'))
  })

  const { run, isBusy } = useMemberAction('')
  const options = { guestText: t('mine.notLogged'), renew: reload }

  return {
    isGuest,
    cafeId,
    managed,
    state: computed(() => (cafeId.value && !refusal.value ? state.value : 'done')),
    emptyText: computed(() => refusal.value || word('noMembers')),
    reload,

    isReviewing: () => isBusy('review'),
    review: ({ id, sourceType }: JoinRequest, decision: Decision) =>
      run(
        'review',
        async () => {
          const { groupId = 0 } = managed.value ?? {}
          // A meeting can only be the target if its group is known: a request with the source
          // `meeting` and a `groupId` of 0 goes to the cafe instead.
          const isOfMeeting = sourceType === 'meeting' && groupId > 0
          await reviewJoin(
            isOfMeeting
              ? { targetType: 'meeting', targetId: groupId }
              : { targetType: 'cafe', targetId: cafeId.value },
            id,
            decision,
          )
          toast(word(decision === 'approve' ? 'approved' : 'rejected'))
          await reload()
        },
        { ...options, failed: word('reviewFailed') },
      ),

    // This one doesn't go through `run`, so a failed save rejects to the caller, and neither the
    // toast nor the reload happens.
    async saveNotice(notice: { title: string; body: string }) {
      const { groupId = 0 } = managed.value ?? {}
      await saveCafeNotice({ cafe_id: cafeId.value, group_id: groupId, ...notice })
      toast(word('noticeSaved'), { icon: 'success' })
      await reload()
    },

    // Until `managed` is loaded there are no rights to judge by, and the answer is false.
    canSetManager: (member: CafeManageMember) =>
      Boolean(managed.value && canSetManager(managed.value, member)),
    isSetting: () => isBusy('manager'),
    setManager: ({ id, role }: CafeManageMember) =>
      run(
        'manager',
        async () => {
          // The same action works both ways: a member is made a manager (true), and a manager is
          // made a plain member again (false).
          await setCafeManager(cafeId.value, id, role !== 'manager')
          await reload()
          toast(word('updated'), { icon: 'success' })
        },
        { ...options, failed: word('updateFailed') },
      ),

    canRemove: (member: CafeManageMember) =>
      Boolean(managed.value && canRemove(managed.value, member)),
    isRemoving: () => isBusy('remove'),
    remove: ({ id, name }: CafeManageMember) =>
      run(
        'remove',
        async () => {
          const isSure = await platform().feedback.confirm({
            title: word('removeTitle'),
            text: word('removeQuestion').replace('{name}', name || word('thisMember')),
            confirmText: word('remove'),
            confirmColor: 'var(--danger)',
          })
          // Read after the dialog has closed, so the group id is the one known at that time. A no,
          // or no data, ends here before any request.
          const { value: known } = managed
          if (!isSure || !known) return
          await removeGroupMember({ groupId: known.groupId, cafeId: cafeId.value }, id)
          // Others may have been let in meanwhile.
          const now = managed.value ?? known
          // Takes the member off at once, without waiting for the reload. It filters the list as
          // it is after the request, since writing back the one in `known` would undo a change
          // made in between.
          managed.value = { ...now, members: now.members.filter((each) => each.id !== id) }
          toast(word('removed'), { icon: 'success' })
          await reload()
        },
        { ...options, failed: removalFailureText },
      ),
  }
}
