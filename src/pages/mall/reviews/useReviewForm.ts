import { reactive, ref } from 'vue'
import { createBusyGuard, useLatest } from '~/common/loader'
import { hasMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { ordersPage } from '~/common/routes'
import {
  fetchOrderToReview,
  saveOrderReview,
  type ReviewLine,
  type ReviewMedia,
} from '~/data/shop/orders/review'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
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
  const tell = (failure: unknown, fallback: string) =>
    toast(failureText(failure, 'message') || t(`mall.reviews.${fallback}`))

  const isGuest = ref(false)
  async function load() {
    isGuest.value = !hasMemberSession()
    if (isGuest.value) return
    const loaded = await order.load()
    isGuest.value = !hasMemberSession()
    if (loaded) drafts.value = loaded.lines.map(newReview)
    else if (order.state.value === 'error' && !isGuest.value) {
      tell(order.error.value, 'loadWriteInfoFailed')
    }
  }
  void load()
  // Whoever went to log in finds it.
  onPageShow(() => {
    if (!order.data.value && order.state.value !== 'loading') void load()
  })

  async function save() {
    if (!drafts.value.length) return toast(t('mall.reviews.noProducts'))
    // A photo that was lost is for the member to leave out or to pick again.
    if (!(await media.settled())) return
    try {
      await saveOrderReview(orderId, drafts.value, storeScores)
    } catch (failure) {
      tell(failure, 'submitFailed')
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
    load,
    drafts,
    storeScores,
    addMedia: media.choose,
    isSaving: () => guard.isBusy('save'),
    submit: () => guard.run('save', save),
  }
}
