/*
 * Joins the parts of the desk and passes data between them. One load fetches the listings and both
 * lists of bookings, so the data appears only when all of it is there. Listings flow from data
 * into own, and from there to seating, which needs their tables. Restaurant changes and handovers
 * renew by way of the entries, a confirmed seat only the bookings.
 */
import { ref, watch } from 'vue'
import { createBusyGuard } from '~/common/loader'
import { addressOf } from '~/common/loginGuard'
import { decodedText } from '~/common/text'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import { fetchPensionHostListings } from '~/data/restaurants/calls'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onBarButton, onPageLoad, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { useHandOver } from './useHandOver'
import { useOwnRestaurants } from './useOwnRestaurants'
import { useReservations, type Side } from './useReservations'
import { useSeating } from './useSeating'

/** Where hosts look after their restaurants, and guests after what they have booked. */
export function useRestaurantDesk() {
  const tab = ref<Side>('host')
  const page = usePage()
  const pageUrl = () => addressOf(page)

  const reservations = useReservations(pageUrl)
  const { data, state, guestText, reload, renew } = useOwnEntries(async () => {
    const [{ list }] = await Promise.all([fetchPensionHostListings(), reservations.load()])
    return list
  })
  const own = useOwnRestaurants(pageUrl, renew)
  // In sync, own has the new list as soon as data changes, not at Vue's next flush. The watch
  // doesn't run at the start, so a choice from the route isn't lost before the first list.
  watch(data, (list) => own.take(list ?? []), { flush: 'sync' })

  onPageLoad((query) => {
    if (decodedText(query.tab ?? '').trim() === 'guest') tab.value = 'guest'
    // A missing id or one that is no number becomes 0, no choice.
    own.choose(Number(query.items_id) || 0)
  })

  const browsing = createBusyGuard()
  async function browse() {
    const list = '/pages/pension/list'
    const { router } = platform()
    await router
      .openPage(list)
      .catch(() => router.replacePage(list))
      .catch(() => toast(t('common.failed')))
  }
  onBarButton(() => void browsing.run('browse', browse))

  return {
    tab,
    /** Undefined until the lists are there. */
    data,
    state,
    guestText,
    reload,
    own,
    reservations,
    seating: useSeating(() => own.listings.value, pageUrl, reservations.renew),
    handOver: useHandOver(pageUrl, renew),
  }
}
