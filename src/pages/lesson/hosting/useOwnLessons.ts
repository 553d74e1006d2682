/*
 * Gives a member their own lessons and what can be done with each: change its status, delete, bump
 * or edit it. ownLesson tells the shared useEntryChanges how to read and change a lesson. That and
 * useBump get the same `posts` ref, which starts empty and isn't filled here.
 */
import { ref } from 'vue'
import { editPage } from '~/common/routes'
import { bumpLesson } from '~/components/bump/kinds'
import { useBump } from '~/components/bump/useBump'
import {
  useEntryChanges,
  type ChangingKind,
  type ManagedPage,
} from '~/components/manage/useEntryChanges'
import { updateLessonPostStatus } from '~/data/lessons/calls'
import type { LessonPost } from '~/data/lessons/post'
import { textIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { word } from '../words'

const ownLesson: ChangingKind<LessonPost> = {
  idOf: ({ postId }) => postId,
  statusOf: ({ postStatus }) => postStatus,
  async setStatus({ postId }, wanted) {
    const { data } = await updateLessonPostStatus({ post_id: postId, post_status: wanted })
    // The label and status in the answer come first. If it names neither, a wanted 'paused' is
    // returned as 'paused' with the translated text for it.
    const postStatusLabel = textIn(data, 'post_status_label') || t(`lesson.postStatus.${wanted}`)
    toast(postStatusLabel)
    return { postStatus: textIn(data, 'post_status') || wanted, postStatusLabel }
  },
  // Deleting is one more change of status, sent without the toast that setStatus shows.
  remove: ({ postId }) => updateLessonPostStatus({ post_id: postId, post_status: 'deleted' }),
  question: () => word('deleteConfirm'),
}

/** What the member teaches. */
export function useOwnLessons(page: ManagedPage) {
  const posts = ref<readonly LessonPost[]>([])
  return {
    posts,
    ...useEntryChanges(posts, ownLesson, page),
    bump: useBump(posts, bumpLesson, page),
    async edit({ postId }: LessonPost) {
      if (postId) await platform().router.openPage(editPage('lesson', { post_id: postId }))
    },
  }
}
