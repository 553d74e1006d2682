import { computed, reactive, ref, watch, type Ref } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import type { LessonApplication } from '~/data/lessons/application'
import { fetchLessonApplicants, updateLessonApplicationStatus } from '~/data/lessons/calls'
import type { LessonPost } from '~/data/lessons/post'

/** Those who want to learn from the member: the applicants of the post that is chosen. */
export function useApplicants(posts: Ref<readonly LessonPost[]>, pageUrl: () => string) {
  const chosenId = ref(0)
  const { run, isBusy } = useMemberAction(pageUrl)
  const { data, state, load } = useLatest(async (postId: number) => ({
    postId,
    ...(await fetchLessonApplicants(postId)),
  }))
  /** Nobody, as long as those of another post are there. */
  const applicants = computed(() => (data.value?.postId === chosenId.value ? data.value.list : []))

  /** Each decision changes how many are chosen. */
  watch(data, (loaded) => {
    posts.value = posts.value.map((post) =>
      post.postId === loaded?.postId ? { ...post, ...loaded.counts } : post,
    )
  })

  async function loadApplicants() {
    if (chosenId.value) await load(chosenId.value)
  }

  /** Under the post that the application was loaded for, whatever is chosen by now. */
  async function decide(
    { applicationId }: Pick<LessonApplication, 'applicationId'>,
    decision: { postId: number; status: string; date?: string; note?: string },
  ): Promise<boolean> {
    const { postId, status, date, note } = decision
    const renew = async () => {
      if (chosenId.value === postId) await loadApplicants()
    }
    const send = async () => {
      await updateLessonApplicationStatus({
        post_id: postId,
        application_id: applicationId,
        application_status: status,
        ...(status === 'selected' && { assigned_work_date: date, recruiter_note: note }),
      })
      await renew()
      return true
    }
    // One change at a time, and only its own button turns.
    const isDone = await run(applicationId, () =>
      run(`${applicationId} ${status}`, send, { renew }),
    )
    return isDone ?? false
  }

  /** The sheet where an applicant gets a place. The day is theirs: only the note can be written. */
  const assignment = reactive({
    isOpen: false,
    postId: 0,
    applicationId: 0,
    date: '',
    note: '',
  })

  return {
    chosenId,
    applicants,
    state,
    isDeciding: ({ applicationId }: Pick<LessonApplication, 'applicationId'>, status: string) =>
      isBusy(`${applicationId} ${status}`),
    retry: async () => ensureLoggedIn(pageUrl()) && loadApplicants(),

    /** Loads them anew for a post that is chosen already. */
    async choose({ postId }: Pick<LessonPost, 'postId'>) {
      chosenId.value = postId
      await loadApplicants()
    },

    setStatus: (application: LessonApplication, status: string) =>
      decide(application, { postId: data.value?.postId ?? 0, status }),

    assignment,
    openAssignment({ applicationId, ...application }: LessonApplication) {
      Object.assign(assignment, {
        isOpen: true,
        postId: data.value?.postId ?? 0,
        applicationId,
        date: application.targetWorkDate || application.assignedWorkDate,
        note: application.recruiterNote,
      })
    },
    async confirmAssignment() {
      const { applicationId } = assignment
      const isDone = await decide(assignment, { ...assignment, status: 'selected' })
      // The sheet may be another applicant's by now.
      if (isDone && assignment.applicationId === applicationId) assignment.isOpen = false
    },
  }
}

export type Applicants = ReturnType<typeof useApplicants>
