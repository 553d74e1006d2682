/*
 * Keeps the list of purchases that await a review, and the form for one of them. Fetched entries
 * are copied into `purchases`, `write` picks a card by its key, and `submit` checks the text,
 * saves it and takes the reviewed cards out. The form and the cards share `reviewed`, the key of
 * the open card.
 */
import { reactive, ref, watch } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { useForm } from '~/components/form/useForm'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import { fetchUsedReviews, saveUsedReview, type UsedReviewItem } from '~/data/myListings'
import { openUsedItemDetail } from '~/data/visits'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'

/** The same thing can have been bought twice. */
export const keyOf = ({ key, chatId, completedAt }: UsedReviewItem): string =>
  [key, chatId, completedAt].join('-')

const emptyReview = { score: 5, content: '' }

/** What the member has bought from neighbours and not yet reviewed; one review is written at a time. */
export function useUsedReviews() {
  const purchases = ref<readonly UsedReviewItem[]>([])
  const { data, state, guestText, reload, renew, changed } = useOwnEntries(fetchUsedReviews, {
    isStale: () => false,
  })
  // A ref of its own lets `send` drop cards at once; the sync flush leaves no moment in which it
  // lags behind a new answer.
  watch(data, (answer) => (purchases.value = answer?.list ?? []), { flush: 'sync' })

  const { run } = useMemberAction('/pages/ucenter/used-reviews/list')
  // Empty means that no card is open. It matches no purchase, since every key holds at least its
  // two dashes.
  const reviewed = ref('')
  const review = reactive({ ...emptyReview })

  function show(key: string) {
    reviewed.value = key
    // Filled in place, because the page holds this very object.
    Object.assign(review, emptyReview)
  }

  async function send({ itemsId }: UsedReviewItem) {
    // A failed save throws here, so the cards and the typed text stay.
    await saveUsedReview({ items_id: itemsId, ...review })
    // Goes by item id, not by key: a thing bought twice loses both cards with one review.
    purchases.value = purchases.value.filter((each) => each.itemsId !== itemsId)
    show('')
    toast(t('mine.usedReviews.submitted'), { icon: 'success' })
    void changed()
  }

  const { messages, busy, submit } = useForm({
    check: () => ({ content: review.content ? '' : t('mine.usedReviews.contentRequired') }),
    send: async () => {
      // Looked up at sending time, as the list may have changed since the card was opened; without
      // a match nothing is sent.
      const purchase = purchases.value.find((each) => keyOf(each) === reviewed.value)
      if (purchase) await run('send', () => send(purchase), { renew })
    },
  })

  return {
    purchases,
    state,
    guestText,
    reload,
    review,
    messages,
    busy,
    submit,
    isReviewed: (purchase: UsedReviewItem) => keyOf(purchase) === reviewed.value,
    write(purchase: UsedReviewItem) {
      // Switching cards during a save would let the closing `show('')` wipe the newly opened form.
      if (purchase.itemsId && !busy.value) show(keyOf(purchase))
    },
    cancel() {
      if (!busy.value) show('')
    },
    async open({ itemsId, itemsCommonId, title, cover, price }: UsedReviewItem) {
      if (!itemsId) return
      await openUsedItemDetail({ id: itemsId, commonId: itemsCommonId, title, cover, price })
    },
  }
}

export type UsedReviews = ReturnType<typeof useUsedReviews>
