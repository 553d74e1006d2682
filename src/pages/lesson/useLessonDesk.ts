/*
 * Loads a member's lessons and applications together and keeps the tab, the lesson list and the
 * chosen lesson in step with them. Each load passes through take, which sorts the lessons, picks
 * the tab on the first load and then chooses a lesson, whose applicants are shown. Changes go out
 * through own or run, and the lists are read again afterwards.
 */
import { computed, ref, watch } from 'vue'
import { addressOf } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import type { LessonApplication } from '~/data/lessons/application'
import {
  answerLessonDay,
  fetchLessonHostPosts,
  fetchMyLessonApplications,
} from '~/data/lessons/calls'
import type { LessonPost } from '~/data/lessons/post'
import { onPageLoad, usePage } from '~/platform/page'
import { useApplicants } from './hosting/useApplicants'
import { useOwnLessons } from './hosting/useOwnLessons'

export type Side = 'host' | 'guest'
/** Whether the learner can come on the day that the teacher has chosen. */
export type Answer = 'available' | 'unavailable'

/**
 * Sorts a copy, since sort would reorder the loaded list itself.
 */
const newestFirst = (posts: readonly LessonPost[]) =>
  [...posts].sort((one, other) => other.sortTime - one.sortTime)

/** Where teachers look after their lessons and applicants, and learners after their applications. */
export function useLessonDesk() {
  const tab = ref<Side>('host')
  /** What the page was opened for counts for the first load; later the member has chosen. */
  let isFresh = true
  const page = usePage()
  const pageUrl = () => addressOf(page)
  const { data, state, guestText, reload, renew, changed } = useOwnEntries(async () => {
    const [posts, applications] = await Promise.all([
      fetchLessonHostPosts(),
      fetchMyLessonApplications(),
    ])
    return { posts: posts.list, applications: applications.list }
  })
  const own = useOwnLessons({ pageUrl, changed, renew })
  const applicants = useApplicants(own.posts, pageUrl)
  const { run, isBusy } = useMemberAction(pageUrl)

  onPageLoad((query) => {
    if (query.tab === 'guest') tab.value = 'guest'
    // A missing or unreadable post_id gives NaN and so 0. Only the number is noted here; take
    // looks for the lesson once the list is there.
    applicants.chosenId.value = Number(query.post_id) || 0
  })

  /** The chosen post as long as there is one, else the first. */
  async function chooseAnew() {
    const { posts } = own
    const chosen = posts.value.find(({ postId }) => postId === applicants.chosenId.value)
    // With no lessons left, postId 0 stands for none.
    await applicants.choose(chosen ?? posts.value[0] ?? { postId: 0 })
  }

  function take(loaded: typeof data.value) {
    if (!loaded) return
    own.posts.value = newestFirst(loaded.posts)
    // Only the first load may move the tab; on later ones it would pull the member away from the
    // side they chose.
    if (isFresh && !loaded.posts.length && loaded.applications.length) tab.value = 'guest'
    isFresh = false
    void chooseAnew()
  }
  // Runs in the same moment as data changes, so whoever awaits a load finds own.posts filled.
  // Vue's default would put it off.
  watch(data, take, { flush: 'sync' })

  return {
    tab,
    own,
    applicants,
    /** Undefined until the first answer. */
    applications: computed(() => data.value?.applications),
    state,
    guestText,
    reload,
    isAnswering: ({ applicationId }: LessonApplication, answer: Answer) =>
      isBusy(`${applicationId} ${answer}`),

    async changeStatus(post: LessonPost, status: string) {
      // Compared before the change is sent, as the post may bear the new status afterwards.
      const isNew = post.postStatus !== status
      // Started but not awaited, so the status needn't wait for the applicants.
      const choosing = applicants.choose(post)
      await own.changeStatus(post, status)
      await choosing
      if (isNew) void renew()
    },

    async remove(post: LessonPost) {
      await own.remove(post)
      // Only when the chosen lesson is gone: after the removal of another one, or one that didn't
      // go through, the choice stays.
      if (!own.posts.value.some(({ postId }) => postId === applicants.chosenId.value)) {
        await chooseAnew()
      }
    },

    async answerDay({ applicationId }: LessonApplication, answer: Answer) {
      const send = async () => {
        await answerLessonDay({ application_id: applicationId, availability_status: answer })
        await reload()
      }
      // The outer key is the application alone, shared by both answers. The inner one, such as
      // "4902 available", is what isAnswering asks about, so only the tapped answer shows as busy.
      await run(applicationId, () => run(`${applicationId} ${answer}`, send, { renew }))
    },
  }
}

export type LessonDesk = ReturnType<typeof useLessonDesk>
