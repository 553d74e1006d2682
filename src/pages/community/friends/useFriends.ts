/*
 * Keeps two lists for one page: the member's friends, loaded when the page opens, and the members
 * that a search has found. Adding, renaming, removing and blocking all go through `act`, which
 * runs them under the member's id and then loads both lists again, so that a person has the same
 * state in each. `searched` holds the words for repeating the search. Failed loads of either list
 * are told by the same toast function.
 */
import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { useMemberData } from '~/common/memberData'
import { hasMemberSession } from '~/common/memberSession'
import { usePrompt } from '~/common/prompt'
import { asRecord, failureText } from '~/common/records'
import { safetyWord } from '~/components/cardSafety/words'
import { enrichCommunityAuthors } from '~/data/community/authors'
import {
  blockFriend,
  deleteFriend,
  fetchFriends,
  requestFriendAdd,
  searchMembers,
  setFriendAlias,
  type FriendRecord,
} from '~/data/friends'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad } from '~/platform/page'
import { t } from '~/texts/translate'

/** The member's friends, and others who could become friends. */
export function useFriends() {
  const keyword = ref('')
  const {
    data: friends,
    state,
    isGuest,
    reload,
  } = useMemberData(async () => enrichCommunityAuthors((await fetchFriends()).list), tellFailure)
  // Without words the result is undefined and not an empty list. `isNobody` relies on this to tell
  // a cleared search from one that found nobody.
  const found = useLatest(async (words: string) =>
    words ? enrichCommunityAuthors(await searchMembers(words)) : undefined,
  )

  // Has to stay a function declaration: useMemberData takes it further up, before this line is
  // reached.
  function tellFailure(failure: unknown) {
    // An ended session has a message about buying.
    const isEnded = asRecord(failure).isAuthRequired
    toast(isEnded ? t('mine.notLogged') : failureText(failure, 'message') || t('common.failed'))
  }

  onPageLoad(() => void reload())

  let searched = ''
  async function search() {
    const words = keyword.value.trim()
    // The words are checked before the session, so a guest with an empty field is asked for words
    // first.
    if (!words) return toast(t('friendManage.searchRequired'))
    if (!hasMemberSession()) return toast(t('mine.notLogged'))
    // Has to be compared before `searched` changes. When a search for the same words fails, the
    // rows on the page still fit and stay. After a failed search for other words they would belong
    // to the earlier ones, so they go.
    const isOther = words !== searched
    searched = words
    await found.load(words)
    if (found.state.value !== 'error') return
    if (isOther) found.data.value = undefined
    tellFailure(found.error.value)
  }

  const { run, isBusy } = useMemberAction('')
  const ask = usePrompt()
  /** What has changed shows in both lists. */
  const update = () => Promise.all([reload(), found.data.value && found.load(searched)])

  /** Guests read it and stay. */
  const act = ({ id }: FriendRecord, task: () => Promise<unknown>, failed = t('common.failed')) =>
    run(
      id,
      async () => {
        // Only a plain false skips the reload, as when the member says no to the question. A task
        // that returns nothing counts as done.
        if ((await task()) !== false) await update()
      },
      {
        failed,
        guestText: t('mine.notLogged'),
        renew: update,
      },
    )

  // `what` also builds the text keys: "block" reads friendManage.blockTitle and
  // friendManage.blockConfirm, so a further kind needs both of these texts.
  const removing =
    (what: 'delete' | 'block', remove: (id: number) => Promise<void>) => (friend: FriendRecord) =>
      act(friend, async () => {
        const isSure = await platform().feedback.confirm({
          title: t(`friendManage.${what}Title`),
          text: t(`friendManage.${what}Confirm`),
          confirmText: what === 'delete' ? t('common.delete') : safetyWord('block'),
          confirmColor: 'var(--danger)',
        })
        if (!isSure) return false
        await remove(friend.id)
      })

  return {
    isGuest,
    keyword,
    search,
    found: computed(() => found.data.value ?? []),
    /** Somebody has searched, and there is nobody of that name. */
    isNobody: computed(() => found.data.value?.length === 0),
    clearSearch() {
      keyword.value = ''
      // Loading empty words also outdates a search that is still running. `searched` keeps its
      // words, but `update` doesn't repeat them while nothing is found.
      void found.load('')
    },
    friends: computed(() => friends.value ?? []),
    state: computed(() => (isGuest.value ? 'done' : state.value)),
    emptyText: computed(() => t(isGuest.value ? 'mine.notLogged' : 'friendManage.empty')),
    reload,
    isBusy: ({ id }: FriendRecord) => isBusy(id),

    add(member: FriendRecord) {
      // Friends and blocked members cause no request. A member with another status, such as
      // "none", can be asked.
      if (['accepted', 'blocked'].includes(member.friendStatus)) return undefined
      return act(
        member,
        async () => {
          await requestFriendAdd({ member_id: member.id, source_type: 'friend_manage' })
          toast(t('friendManage.addSuccess'))
          // The reload after this searches for what the field holds now, or for the last words if
          // the field is empty.
          searched = keyword.value.trim() || searched
        },
        t('friendManage.addFailed'),
      )
    },

    editAlias(friend: FriendRecord) {
      if (friend.friendStatus === 'blocked') return undefined
      // The prompt starts with the alias as it was written, because the shown name may be masked:
      // 13800001234 appears as 138****1234, and saving that would lose the number.
      const question = {
        title: t('friendManage.aliasTitle'),
        placeholder: t('friendManage.aliasPlaceholder'),
        initial: friend.writtenAlias,
      }
      return act(friend, () =>
        ask(friend.id, question, (alias) => setFriendAlias(friend.id, alias)),
      )
    },

    remove: removing('delete', deleteFriend),
    block: removing('block', blockFriend),
  }
}
