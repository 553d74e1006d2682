import { computed, ref, shallowRef, watch } from 'vue'
import { useTurns } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { ordersPage } from '~/common/routes'
import { decodedText } from '~/common/text'
import { events } from '~/config/signals'
import { fetchSellerStatistics, type SellerStatistics } from '~/data/shop/seller/statistics'
import { toast } from '~/platform/feedback'
import { onEvent, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { SUMMARY, type SellerCount } from './counts'
import { useSellerGoods } from './useSellerGoods'
import { useSellerOrders } from './useSellerOrders'
import { useSellerSession } from './useSellerSession'

/** A store's orders and goods, for whoever sells there. */
export function useSellerCentre() {
  const page = usePage()
  const { query } = page
  const { run, isBusy } = useMemberAction(ordersPage({ scope: 'seller' }))
  const session = useSellerSession()
  const statistics = shallowRef<SellerStatistics>()
  const view = ref<keyof typeof SUMMARY>(query.view === 'items' ? 'items' : 'orders')
  const first = decodedText(query.state_type ?? query.stateType ?? '')
  const counted = (name: SellerCount) => statistics.value?.[name]

  const turns = useTurns()
  async function loadStatistics() {
    const isNewest = turns.next()
    try {
      const fresh = await fetchSellerStatistics()
      if (!isNewest()) return
      statistics.value = fresh
      const { mode, profile } = session
      if (mode.value !== 'member' || !profile.value) return
      profile.value = {
        ...profile.value,
        sellerName: fresh.sellerName || profile.value.sellerName,
        storeName: fresh.storeName || profile.value.storeName,
      }
    } catch (failure) {
      if (!isNewest()) return
      const text = failureText(failure, 'message')
      if (text) toast(text)
      if (!statistics.value && isOpen()) await orders.tabs.countAll()
    }
  }

  const isOpen = () => session.mode.value !== 'none'
  const reload = async () => {
    if (isOpen()) await Promise.all([loadStatistics(), shownTabs().reload()])
  }
  function changed() {
    shownTabs().forgetOthers()
    return reload()
  }
  const orders = useSellerOrders({ first, counted, changed })
  const goods = useSellerGoods({ first, counted, changed })
  const shownTabs = () => (view.value === 'items' ? goods.tabs : orders.tabs)
  // The list that opens is asked for anew: the number above it has to agree.
  watch([view, () => shownTabs().feed.current.value.name], () => void loadStatistics())
  function forgetStore() {
    turns.cancel()
    statistics.value = undefined
    orders.tabs.clear()
    goods.tabs.clear()
  }

  /** Nobody could tell whose store this is. */
  const failed = ref(false)
  /** Asks for the login once at a time: the phone may have been away while a question was open. */
  async function start(isWanted = false) {
    const isOwner = session.mode.value === 'member'
    await run(
      'start',
      async () => {
        failed.value = true
        const storeId = session.profile.value?.storeId
        const opens = await session.ensure(isWanted)
        failed.value = false
        // A merchant may have gone on to another store.
        if (session.profile.value?.storeId !== storeId) forgetStore()
        if (opens) await reload()
      },
      { forGuests: !isOwner },
    )
    // Once asked for their own login, they may still be a merchant.
    if (isOwner && !hasMemberSession()) session.close()
  }
  /** An owner whose own login has ended while the store was open: no retry would help. */
  function isGuest(): boolean {
    const { state } = shownTabs().feed.current.value
    return session.mode.value === 'member' && state !== 'loading' && !hasMemberSession()
  }
  onPageShow(() => {
    // Whoever comes back without having logged in isn't led to the login again.
    const isOffered = isGuest() && !shownTabs().feed.current.value.items.length
    if (!isOffered) void start()
  })
  onEvent(events.sellerLeft, session.close)

  return {
    session,
    orders,
    goods,
    view,
    start,
    isGuest,
    starting: computed(() => isBusy('start')),
    failed,
    refresh: () => Promise.all([loadStatistics(), shownTabs().feed.refresh()]),
    setView(next: keyof typeof SUMMARY) {
      if (next === view.value) return
      view.value = next
      shownTabs().open('all')
    },
    title: computed(() =>
      t(`mall.orders.${view.value === 'items' ? 'currentItems' : 'currentOrders'}`),
    ),
    summary: computed(() =>
      Object.entries(statistics.value ? SUMMARY[view.value] : {}).map(([name, count]) => ({
        name: t(`mall.orders.summary.${name}`),
        count: counted(count),
      })),
    ),
    async logOut() {
      session.logOut()
      await page.leave('/pages/ucenter/ucenter')
    },
  }
}

export type SellerCentre = ReturnType<typeof useSellerCentre>
