import { computed, reactive, ref, watch, type Ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { lessonManagePage } from '~/common/routes'
import { ensureMember } from '~/common/v1/asMember'
import { lookAgain, sayChanged } from '~/components/listing/lookAgain'
import type { ListingPage } from '~/components/listing/useListingDetail'
import { applyToLesson } from '~/data/lessons/calls'
import type { LessonDetail } from '~/data/lessons/post'
import { currentViewer, memberContact } from '~/data/viewer'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { payText, ruleLines } from '../lessonTexts'

const isOwn = ({ memberId }: LessonDetail) => currentViewer().ownIds.includes(String(memberId))

export const canApply = (post: LessonDetail): boolean =>
  post.postStatus === 'open' && !post.applicationClosed && !post.hasApplied && !isOwn(post)

/** What the button says. One that can't be tapped tells why. */
export function applyText(post: LessonDetail): string {
  if (post.hasApplied) return t('lesson.detail.applied')
  if (post.applicationClosed) {
    return post.applicationClosedLabel || t('job.detail.applicationClosed')
  }
  if (post.postStatus !== 'open') return post.postStatusLabel
  return t(isOwn(post) ? 'lesson.manage.hostTab' : 'lesson.detail.applyNow')
}

interface Lesson extends ListingPage<LessonDetail> {
  id: Ref<number>
}

/** The sheet in which a member applies. What was typed there stays as long as the page lives. */
export function useApplication({ id, detail, pageUrl, reload }: Lesson) {
  const { run, isBusy } = useMemberAction(pageUrl)
  const isOpen = ref(false)
  const form = reactive({ contactName: '', contactMobile: '', introduction: '' })
  // A reload can bring an application whose answer was lost, or somebody else has taken the last
  // place: there is nothing left to send.
  watch(detail, (loaded) => {
    if (loaded && !canApply(loaded)) isOpen.value = false
  })

  /** What it costs. */
  const seen = () => detail.value && [payText(detail.value), ruleLines(detail.value)]

  async function send() {
    const found = await lookAgain(reload, seen)
    if (found === 'unknown' || detail.value?.hasApplied) return
    if (found === 'changed') {
      // The price stands on the page below.
      isOpen.value = false
      return sayChanged()
    }
    await applyToLesson({
      post_id: id.value,
      target_work_date: '',
      contact_name: form.contactName,
      contact_mobile: form.contactMobile,
      introduction: form.introduction,
    })
    toast(t('lesson.detail.applySuccess'), { icon: 'success' })
    isOpen.value = false
    await reload()
  }

  return {
    isOpen,
    form,
    isOpening: () => isBusy('open'),
    isSending: computed(() => isBusy('apply')),

    async open() {
      if (!detail.value || !canApply(detail.value)) return
      await run('open', async () => {
        // Better now than after everything has been typed.
        await ensureMember()
        const { name, mobile } = memberContact('lesson')
        form.contactName ||= name
        form.contactMobile ||= mobile
        isOpen.value = true
      })
    },

    async submit() {
      if (!form.contactName || !form.contactMobile) {
        toast(t('lesson.detail.contactRequired'))
        return
      }
      await run('apply', send, {
        failed: t('lesson.detail.applyFailed'),
        foundAt: { name: t('lesson.manage.guestTab'), page: lessonManagePage({ tab: 'guest' }) },
        renew: reload,
      })
    },
  }
}

export type Application = ReturnType<typeof useApplication>
