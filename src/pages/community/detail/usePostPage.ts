/*
 * Builds the state and actions of a post's page around one loaded post. The address names the
 * target, and likes, comments and the rating read it through one getter instead of each holding a
 * copy. All that `usePost` returns is passed on, with computed texts and flags laid over it and
 * with actions that open other pages or ask about safety.
 */
import { computed, watch } from 'vue'
import { communityPage, myContentPage } from '~/common/routes'
import { askToBlock, askToReport } from '~/components/cardSafety/questions'
import { authorWords } from '~/components/cardSafety/words'
import { useTargetLike } from '~/components/community/useLikes'
import { useTargetComments } from '~/components/community/useTargetComments'
import type { PostKind } from '~/data/community/details'
import { isOwnSafetyTarget } from '~/data/safety/matching'
import { platform } from '~/platform/current'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { usePost } from './usePost'
import { useRating } from './useRating'

const typeKeys: Partial<Record<PostKind, string>> = {
  business: 'nearbyDetail.postTypeBusiness',
  demand: 'nearbyDetail.postTypeBusiness',
  meeting: 'nearbyDetail.postTypeGroup',
  cafe: 'communityUI.type.cafe',
}

const isOne = (value: string | undefined) => value === '1'

/** The page of one post: what it says, and all that members do with it. */
export function usePostPage() {
  const page = usePage()
  const known = usePost()
  const { address, post, describe } = known
  const target = () => address.value.target
  const like = useTargetLike(target)
  const comments = useTargetComments(target)
  const rating = useRating(target, () => post.value, known.open)
  // An undefined post is skipped, so the likes are told only of a post that is really there.
  watch(post, (shown) => {
    if (shown) like.told(shown)
  })

  let wantsToComment = false
  onPageLoad(({ comment, focusComment, commentCount }) => {
    wantsToComment = isOne(comment) || isOne(focusComment)
    // A missing, non-numeric or negative count ends as 0: 'abc' gives NaN, which `||` replaces,
    // and `Math.max` lifts -3 to 0.
    comments.count.value = Math.max(0, Number(commentCount) || 0)
  })

  let isBeingEdited = false
  onPageShow(() => {
    // Only the return from the editor loads the post again; clearing the flag keeps later shows of
    // the page from doing so.
    if (isBeingEdited) void known.open()
    isBeingEdited = false
  })

  const kind = computed(() => address.value.kind)
  const safetyTarget = () => (post.value ? describe(post.value) : {})

  return {
    ...known,
    like,
    comments,
    rating,
    typeText: computed(() => t(typeKeys[kind.value] ?? 'nearbyDetail.postTypeNormal')),
    isBusiness: computed(() => kind.value === 'business' || kind.value === 'demand'),
    group: computed(() => kind.value === 'meeting' || kind.value === 'cafe'),
    isOwn: computed(() => isOwnSafetyTarget({ authorId: post.value?.memberId })),
    canEdit: computed(() => kind.value === 'lifePost' && post.value?.canEdit === true),

    /** Somebody has come to write a comment: `focus` runs once there is a field. */
    focusOn(focus: () => void) {
      // `flush: 'post'` waits until the DOM is updated, so that a field drawn with the post can
      // take the focus. Only the first change of `post` counts, and `wantsToComment` is read then,
      // not when `focusOn` is called.
      watch(post, () => wantsToComment && focus(), { flush: 'post', once: true })
    },
    openGroup() {
      if (!post.value) return
      const { id, cafeId } = post.value
      const cafe = { id: cafeId, identity: 'community_cafe' }
      const meeting = { id, identity: 'local_group' }
      // A post of a cafe opens that cafe: id 31 with cafeId 5 opens 5 as `community_cafe`, while
      // cafeId 0 opens 31 as `local_group`.
      void platform().router.openPage(communityPage(cafeId > 0 ? cafe : meeting))
    },
    edit() {
      const target_id = address.value.id
      const query = { mode: 'community', target_id, target_type: 'life', edit: 1 } as const
      isBeingEdited = true
      void platform().router.openPage(myContentPage(query))
    },
    report: () => askToReport(safetyTarget(), 'report', authorWords),
    async block() {
      const words = { ...authorWords, blockReason: 'blocked_by_user' }
      if (await askToBlock(safetyTarget(), 'block', words)) {
        await page.leave('/pages/community/community')
      }
    },
  }
}
