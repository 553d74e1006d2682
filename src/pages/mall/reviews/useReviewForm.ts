import { computed, reactive, ref } from 'vue'
import { createBusyGuard, useLatest } from '~/common/loader'
import { hasMemberSession } from '~/common/memberSession'
import { asRecord, failureText } from '~/common/records'
import { ordersPage } from '~/common/routes'
import { isAuthError } from '~/common/v1Api'
import {
  fetchOrderToReview,
  saveOrderReview,
  type ReviewLine,
  type ReviewMedia,
} from '~/data/shop/orders/review'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { useReviewMedia } from './useReviewMedia'

const newReview = (line: ReviewLine) => ({
  ...line,
  score: 5,
  content: '',
  anonymous: false,
  media: [] as ReviewMedia[],
  uploading: 0,
})
export type ReviewDraft = ReturnType<typeof newReview>

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** What the buyer says of an order: of each article, and of its store. */
export function useReviewForm(orderId: number) {
  const page = usePage()
  const guard = createBusyGuard()
  const media = useReviewMedia()
  const order = useLatest(() => fetchOrderToReview(orderId))
  const drafts = ref<ReviewDraft[]>([])
  const storeScores = reactive({ desc: 5, service: 5, delivery: 5 })
  const textOf = (failure: unknown, fallback: string) =>
    failureText(failure, 'message') || t(`mall.reviews.${fallback}`)
  const loadFailure = computed(() => textOf(order.error.value, 'loadWriteInfoFailed'))

  /** What was written so far. */
  const draftOf = ({ recId }: ReviewLine) => drafts.value.find((draft) => draft.recId === recId)

  const isGuest = ref(false)
  async function load() {
    isGuest.value = !hasMemberSession()
    if (isGuest.value) return
    const loaded = await order.load()
    isGuest.value = !hasMemberSession()
    if (loaded) drafts.value = loaded.lines.map((line) => draftOf(line) ?? newReview(line))
    else if (order.state.value === 'error' && !isGuest.value) {
      toast(loadFailure.value)
    }
  }
  void load()

  async function save() {
    if (!drafts.value.length) return toast(t('mall.reviews.noProducts'))
    // A photo that was lost is for the member to leave out or to pick again.
    if (!(await media.settled())) return
    try {
      await saveOrderReview(orderId, drafts.value, storeScores)
    } catch (failure) {
      toast(textOf(failure, 'submitFailed'))
      // A lost answer may have stored the review before.
      if (asRecord(failure).isApiError && !isAuthError(failure)) await load()
      return
    }
    toast(t('mall.reviews.submitSuccess'))
    await wait(500)
    if (page.onTop) await platform().router.replacePage(ordersPage({ state_type: '5' }))
  }

  return {
    isGuest,
    order: order.data,
    state: order.state,
    loadFailure,
    load,
    drafts,
    storeScores,
    addMedia: media.choose,
    isSaving: () => guard.isBusy('save'),
    submit: () => guard.run('save', save),
  }
}
