/*
 * Loads an order that can be reviewed, keeps one editable draft for each of its lines, and sends
 * the drafts together with the scores of the store. Photos go through `useReviewMedia`, which
 * changes the drafts in place, so saving first waits for its uploads. Loading also serves as the
 * renewal after a failed save, and therefore has to keep what was written.
 */
import { computed, reactive, ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { useMemberData } from '~/common/memberData'
import { failureText } from '~/common/records'
import { ordersPage, shopReviewsPage } from '~/common/routes'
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
  const { run, isBusy } = useMemberAction(shopReviewsPage({ order_id: orderId }))
  const media = useReviewMedia()
  const {
    data: order,
    state,
    error,
    isGuest,
    reload,
  } = useMemberData(
    () => fetchOrderToReview(orderId),
    () => toast(loadFailure.value),
  )
  const drafts = ref<ReviewDraft[]>([])
  // Kept apart from the drafts, so loading the order again leaves these scores as they were set.
  const storeScores = reactive({ desc: 5, service: 5, delivery: 5 })
  const loadFailure = computed(
    () => failureText(error.value, 'message') || t('mall.reviews.loadWriteInfoFailed'),
  )

  /** What was written so far. */
  const draftOf = ({ recId }: ReviewLine) => drafts.value.find((draft) => draft.recId === recId)

  // Lines that already have a draft keep that very object, with its text and photos; new lines
  // start at five stars. When the reload brings nothing, the drafts stay untouched.
  async function load() {
    const loaded = await reload()
    if (loaded) drafts.value = loaded.lines.map((line) => draftOf(line) ?? newReview(line))
  }
  void load()

  async function save() {
    if (!drafts.value.length) return toast(t('mall.reviews.noProducts'))
    // A photo that was lost is for the member to leave out or to pick again.
    if (!(await media.settled())) return
    await saveOrderReview(orderId, drafts.value, storeScores)
    toast(t('mall.reviews.submitSuccess'))
    // The toast stays in view for half a second before the page changes. Whoever has moved to
    // another page by then isn't pulled away from it.
    await wait(500)
    if (page.onTop) await platform().router.replacePage(ordersPage({ state_type: '5' }))
  }

  return {
    isGuest,
    order,
    state,
    loadFailure,
    load,
    drafts,
    storeScores,
    addMedia: media.choose,
    isSaving: () => isBusy('save'),
    // A lost answer may have stored the review before.
    submit: () => run('save', save, { failed: t('mall.reviews.submitFailed'), renew: load }),
  }
}
