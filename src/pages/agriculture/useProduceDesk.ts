/*
 * Loads the member's own listings, the orders received for them and the orders made as a buyer,
 * all in one go. Every new answer passes through a watcher that copies the listings, sorted, into
 * `own`, while `orders` is derived from the same answer. An order's status is changed on the
 * server first and the whole desk is read again afterwards, so the lists here are not patched by
 * hand.
 */
import { computed, ref, watch } from 'vue'
import { addressOf } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import {
  fetchAgricultureHostListings,
  fetchAgricultureHostReservations,
  fetchMyAgricultureReservations,
  updateAgricultureReservationStatus,
} from '~/data/produce/calls'
import type { AgricultureReservation } from '~/data/produce/reservation'
import { toast } from '~/platform/feedback'
import { onPageLoad, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { sortListings, useOwnProduce } from './useOwnProduce'

export type Side = 'host' | 'buyer'

/** Where sellers look after their produce and its orders, and buyers after theirs. */
export function useProduceDesk() {
  const tab = ref<Side>('host')
  const wantedId = ref(0)
  const page = usePage()
  const pageUrl = () => addressOf(page)
  const { data, state, guestText, reload, renew, changed } = useOwnEntries(async () => {
    // One failed call fails the whole load, so the desk never shows listings from one answer
    // beside orders from another.
    const [listings, received, made] = await Promise.all([
      fetchAgricultureHostListings(),
      fetchAgricultureHostReservations(),
      fetchMyAgricultureReservations(),
    ])
    return { listings: listings.list, host: received.list, buyer: made.list }
  })
  const own = useOwnProduce({ pageUrl, changed, renew })
  const { run, isBusy } = useMemberAction(pageUrl)

  onPageLoad(({ tab: wanted, items_id }) => {
    if (wanted?.trim() === 'buyer') tab.value = 'buyer'
    // A missing or unreadable id becomes NaN and then 0.
    wantedId.value = Number(items_id) || 0
  })

  // Runs in the same moment as the change of `data`, so `own` never lags behind `orders`.
  watch(
    data,
    (loaded) => (own.listings.value = sortListings(loaded?.listings ?? [], wantedId.value)),
    { flush: 'sync' },
  )

  return {
    tab,
    own,
    /** Undefined until the first answer. */
    orders: computed(() => data.value && { host: data.value.host, buyer: data.value.buyer }),
    state,
    guestText,
    reload,
    // The key must be spelled exactly as in `move`, such as `7 done` for order 7, or the button
    // would not turn.
    isMoving: ({ reservationId }: AgricultureReservation, status: string) =>
      isBusy(`${reservationId} ${status}`),

    async move({ reservationId }: AgricultureReservation, status: string) {
      const change = async () => {
        await updateAgricultureReservationStatus({
          reservation_id: reservationId,
          reservation_status: status,
        })
        toast(t('common.success'), { icon: 'success' })
        // Awaited inside the action, so the button stays busy until the reload ends.
        await reload()
      }
      // One change at a time, and only its own button turns.
      await run(reservationId, () => run(`${reservationId} ${status}`, change, { renew }))
    },
  }
}
