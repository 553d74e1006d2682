import { ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { events, notes, type CommunityLike, type CommunityTarget } from '~/config/signals'
import { toggleHubLike } from '~/data/community/feed/actions'
import { rememberLike, type LikeState } from '~/data/community/likes'
import { targetKey } from '~/data/community/target'
import { emitEvent } from '~/platform/bus'
import { onEvent, onPageShow } from '~/platform/page'
import { leaveNote, takeNote } from '~/platform/store'
import { word } from './words'

/** Every page that shows the target follows, also one that opens later. */
export function tellLike(like: CommunityLike) {
  rememberLike(like)
  leaveNote(notes.communityLike, like)
  emitEvent(events.communityLike, like)
}

/**
 * The hearts of a page: what changes here shows on the other pages, and the other way round. `show`
 * puts a state on the screen, wherever its target stands.
 */
export function useLikes(show: (like: CommunityLike) => void) {
  // Guests stay where they are.
  const { run, isBusy } = useMemberAction('')

  onEvent(events.communityLike, show)
  onPageShow(() => {
    const like = takeNote(notes.communityLike)
    if (like) show(like)
  })

  async function change(target: CommunityTarget, before: LikeState) {
    const liked = !before.liked
    const likeCount = Math.max(0, before.likeCount + (liked ? 1 : -1))
    show({ ...target, liked, likeCount })
    try {
      const reply = await toggleHubLike({ ...target, liked })
      const told = Number.isFinite(reply.likeCount) ? reply.likeCount : likeCount
      tellLike({ ...target, liked, likeCount: told })
    } catch (failure) {
      show({ ...target, ...before })
      throw failure
    }
  }

  return {
    isBusy: (target: CommunityTarget) => isBusy(targetKey(target)),
    toggle: (target: CommunityTarget, { liked, likeCount }: LikeState) =>
      run(targetKey(target), () => change(target, { liked, likeCount }), {
        guestText: word('likeGuest'),
        failed: word('likeFailed'),
      }),
  }
}

/** The heart of the one thing that a page shows: `LikeButton` draws it. */
export function useTargetLike(target: () => CommunityTarget | undefined) {
  const state = ref<LikeState>({ liked: false, likeCount: 0 })
  const key = () => {
    const known = target()
    return known ? targetKey(known) : ''
  }
  const likes = useLikes(({ liked, likeCount, ...shown }) => {
    if (targetKey(shown) === key()) state.value = { liked, likeCount }
  })

  return {
    state,
    /** The page says so when the thing is there: see `likesAsked`. Cards on other pages follow. */
    told({ liked, likeCount }: LikeState) {
      const known = target()
      if (known) emitEvent(events.communityLike, { ...known, liked, likeCount })
    },
    isBusy() {
      const known = target()
      return Boolean(known && likes.isBusy(known))
    },
    async toggle() {
      const known = target()
      if (known) await likes.toggle(known, state.value)
    },
  }
}
