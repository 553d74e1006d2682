/*
 * Joins a paged list of comments with the comment actions, for a target that may become known late
 * or change. The key of the target steers both: a new key empties the list and loads it anew, and
 * replies or events for another key leave the count alone. Loader, actions and events share one
 * `count`, so writing or removing here moves the number on this page and, through an event, on
 * others.
 */
import { computed, ref, watch } from 'vue'
import { ensureApiKey } from '~/common/memberSession'
import { usePagedList } from '~/common/pagedList'
import { events, notes, type CommunityTarget } from '~/config/signals'
import { enrichCommunityAuthors } from '~/data/community/authors'
import { addComment, editComment, removeComment } from '~/data/community/feed/actions'
import { fetchComments, type CommunityComment } from '~/data/community/feed/comments'
import { targetKey } from '~/data/community/target'
import { emitEvent } from '~/platform/bus'
import { onEvent } from '~/platform/page'
import { leaveNote } from '~/platform/store'
import { t } from '~/texts/translate'
import { useCommentActions } from '../comments/useCommentActions'

/**
 * The comments of the one thing that a page shows: `CommentsCard` draws them. They load as soon as
 * the target is known.
 */
export function useTargetComments(target: () => CommunityTarget | undefined) {
  // A text, not the target itself: `target` may return a new object for the same thing, and that
  // must not load the list again.
  const key = computed(() => {
    const known = target()
    return known ? targetKey(known) : ''
  })
  const count = ref(0)

  const list = usePagedList<CommunityComment>({
    async load(page) {
      const known = target()
      if (!known) return { list: [] }
      // Right after a start the key is still on its way: without it nobody has comments of their own.
      await ensureApiKey()
      const reply = await fetchComments(known.targetType, known.targetId, { page })
      const comments = await enrichCommunityAuthors(reply.list)
      // The target may have changed during the requests above, and a late reply must not put its
      // count on the new one.
      if (targetKey(known) === key.value) count.value = reply.count
      return { list: comments, hasmore: reply.hasmore }
    },
    keyOf: ({ id }) => id,
  })
  watch(
    key,
    () => {
      // Reset comes first, or comments of the previous target would stay on the screen.
      list.reset()
      if (key.value) void list.loadMore()
    },
    { immediate: true },
  )

  onEvent(events.communityComments, ({ commentCount, ...changed }) => {
    // The page's own event arrives here as well. Its count is already set by then, so the
    // comparison stops it from fetching its list again.
    if (targetKey(changed) !== key.value || commentCount === count.value) return
    // The same post lies open above: what was written there is to show here, too.
    count.value = commentCount
    void list.refresh()
  })

  const actions = useCommentActions<CommunityComment>({
    change: list.change,
    count,
    calls: {
      async add(content) {
        const { comment, count: told } = await addComment({ ...target(), content })
        // The new comment gets its author the same way as the loaded ones. Without a comment in
        // the reply `shown` is null, which makes the actions reload the list.
        const [shown = null] = await enrichCommunityAuthors(comment ? [comment] : [])
        return { comment: shown, count: told }
      },
      edit: (commentId, content) => editComment({ ...target(), commentId, content }),
      remove: (commentId) => removeComment({ ...target(), commentId }),
    },
    texts: {
      added: t('nearbyDetail.commentAdded'),
      failed: t('nearbyDetail.commentFailed'),
      empty: t('nearbyDetail.commentEmptyInput'),
    },
    guestText: t('nearbyDetail.commentLoginRequired'),
    reload: list.refresh,
    onCount(commentCount) {
      const known = target()
      if (!known) return
      const told = { ...known, commentCount }
      leaveNote(notes.communityComments, told)
      emitEvent(events.communityComments, told)
    },
  })

  return { ...actions, canComment: computed(() => key.value !== ''), count, list }
}

export type TargetComments = ReturnType<typeof useTargetComments>
