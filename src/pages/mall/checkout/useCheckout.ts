import { computed, reactive, ref, shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { hasMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { usePurchase } from '~/components/pay/usePurchase'
import { events } from '~/config/signals'
import type { CheckoutMeta } from '~/data/shop/checkout/meta'
import {
  fetchCheckoutPreview,
  readCheckoutDraft,
  type CheckoutDraft,
} from '~/data/shop/checkout/order'
import {
  goodsSum,
  draftItems,
  mapCheckoutPreview,
  type CheckoutItem,
} from '~/data/shop/checkout/preview'
import { emitEvent } from '~/platform/bus'
import { toast } from '~/platform/feedback'
import { logger } from '~/platform/log'
import { onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { costsOf, splitTotal, type Costs } from './amounts'
import { useAddressChoice } from './useAddressChoice'

const PAGE = '/pages/mall/checkout/checkout'
const text = (name: string) => t(`mall.checkout.${name}`)

/** Prices what the cart has kept, and hands it to the payment. */
export function useCheckout() {
  const page = usePage()
  const turns = useTurns()
  const draft = shallowRef<CheckoutDraft>()
  const items = shallowRef<readonly CheckoutItem[]>([])
  const meta = shallowRef<CheckoutMeta>()
  const costs = shallowRef<Costs>({ shipping: 0, discount: 0 })
  const balance = ref(0)
  const usesBalance = ref(false)
  const loading = ref(false)
  /** Why this order has no price. */
  const failure = shallowRef<unknown>()

  async function price(kept: CheckoutDraft, isNewest: () => boolean) {
    await addresses.load().catch((reason: unknown) => {
      logger.warn('[mall-checkout] address list fallback', reason)
    })
    if (!isNewest()) return
    failure.value = undefined
    const addressId = addresses.chosen?.id
    try {
      const reply = addressId ? await fetchCheckoutPreview(kept, addressId) : undefined
      if (!isNewest()) return
      const preview = reply && mapCheckoutPreview(reply.data)
      if (preview?.items.length) items.value = preview.items
      if (preview?.address) addresses.chosen = preview.address
      if (preview) balance.value = preview.balance
      meta.value = reply?.meta
      costs.value = costsOf(items.value, preview && { ...preview, meta: reply!.meta })
    } catch (reason) {
      if (!isNewest()) return
      logger.warn('[mall-checkout] preview fallback', reason)
      failure.value = reason
      meta.value = undefined
      costs.value = costsOf(items.value)
    }
    if (!balance.value) usesBalance.value = false
  }

  let newest: Promise<void> = Promise.resolve()
  function load(): Promise<void> {
    const kept = draft.value
    if (!kept) return Promise.resolve()
    const isNewest = turns.next()
    loading.value = true
    newest = price(kept, isNewest).finally(() => {
      if (isNewest()) loading.value = false
    })
    return newest
  }
  /** A price that is still on its way counts: it may follow another address. */
  async function settled() {
    const awaited = newest
    await awaited
    if (awaited !== newest) await settled()
  }

  const addresses = useAddressChoice(PAGE, () => void load())

  const sum = computed(() => goodsSum(items.value))
  const split = computed(() =>
    splitTotal(sum.value, costs.value, usesBalance.value ? balance.value : 0),
  )

  const isWanted = () => page.onTop && !addresses.open

  async function prepare() {
    await settled()
    if (!isWanted()) return undefined
    if (!draft.value) return void toast(text('noItems'))
    if (!addresses.chosen?.id) {
      // The addresses may only have failed to come.
      void load()
      return void toast(text('selectAddressPrompt'))
    }
    // The balance may have been spent on another phone. Everything else the backend compares itself.
    if (usesBalance.value || !meta.value?.vatHash) {
      void load()
      await settled()
      if (!isWanted()) return undefined
    }
    if (!meta.value) throw failure.value
    if (!items.value.length) return void toast(text('noItems'))
    const { total, fromBalance } = split.value
    const addressId = addresses.chosen.id
    return { draft: draft.value, meta: meta.value, addressId, total, fromBalance }
  }

  const purchase = usePurchase({
    page: 'checkout',
    pageUrl: () => PAGE,
    isWanted,
    shown: () => ({
      goods: draft.value?.cartIdString,
      addressId: addresses.chosen?.id,
      // With the balance it has been there, also when the newest answer got lost.
      ...((meta.value || usesBalance.value) && split.value),
    }),
    prepare,
    placed() {
      turns.cancel()
      loading.value = false
      draft.value = undefined
      // Who has gone back during the order sees the cart again.
      emitEvent(events.cartOrdered, Date.now())
    },
    refused: load,
    methodChosen() {
      if (!split.value.online) usesBalance.value = false
    },
  })

  onPageShow(async () => {
    if (!hasMemberSession()) return toast(text('loginRequired'))
    // Who looks at another app while paying finds what is being paid.
    if (purchase.busy) return
    // Another window may have kept other goods since.
    if (!draft.value) {
      const kept = readCheckoutDraft()
      if (!kept) {
        if (!items.value.length) toast(text('noDraft'))
        return
      }
      draft.value = kept
      meta.value = undefined
      items.value = draftItems(kept)
      costs.value = costsOf(items.value)
      purchase.methods.choose(kept.selectedPayment)
    }
    void purchase.methods.load()
    await load()
    purchase.resume()
  })

  return reactive({
    items,
    sum,
    costs,
    split,
    balance,
    usesBalance,
    loading,
    /** What still shows has been ordered. */
    isPlaced: computed(() => !draft.value),
    /** In the backend's words. */
    problem: computed(
      () => failure.value && (failureText(failure.value, 'message') || text('loadFailed')),
    ),
    load,
    addresses,
    purchase,
  })
}
