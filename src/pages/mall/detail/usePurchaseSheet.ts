/*
 * Runs the sheet in which options and number are picked, for the cart or for buying at once.
 * `show` sets the intent and opens it; for buying it also loads the payment methods and asks for a
 * price. Each change goes to `choice` first and then renews `pricing`. `submit` checks the choice
 * and hands over to `purchase`, which calls `prepare` for a settled price, or to `addCurrentCart`.
 * Closing calls off whatever is still waiting.
 */
import { computed, reactive, ref, type Ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { chooseAddressPage } from '~/common/routes'
import { isAuthError } from '~/common/v1Api'
import { usePurchase } from '~/components/pay/usePurchase'
import { addToCart } from '~/data/shop/checkout/cart'
import { directDraft } from '~/data/shop/checkout/order'
import type { MallGoodsDetail } from '~/data/shop/goods/detail'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { useChoice } from './useChoice'
import { usePricing } from './usePricing'

/** Options and number of an article, on the way to the cart or straight to the payment. */
export function usePurchaseSheet(
  goods: Readonly<Ref<MallGoodsDetail | undefined>>,
  pageUrl: () => string,
) {
  const page = usePage()
  const { run, isBusy } = useMemberAction(pageUrl)
  const open = ref(false)
  const intent = ref<'buy' | 'cart'>('buy')
  /** What is under way belongs to a sheet that was closed: another may have opened since. */
  let isCalledOff = false
  function close() {
    open.value = false
    isCalledOff = true
  }
  /** The login page follows. */
  const closeForGuest = () => {
    // Without a session the action that follows can't go on over an open sheet.
    if (!hasMemberSession()) close()
  }
  const choice = useChoice(goods)
  // Both functions must be called only after setup: `purchase` is declared further down and can't
  // be read before.
  const pricing = usePricing(
    choice,
    () => open.value && intent.value === 'buy',
    () => purchase.busy,
  )

  // `open` alone isn't enough: a sheet closed and shown again while a price was awaited is open,
  // but `isCalledOff` is still set.
  const isWanted = () => page.onTop && open.value && !isCalledOff
  const purchase = usePurchase({
    page: 'detail',
    pageUrl,
    isWanted,
    shown: () => ({
      goods: directDraft(choice.itemsId, choice.quantity).cartIdString,
      addressId: pricing.address?.id,
      total: pricing.costs?.total,
    }),
    async prepare() {
      // A new submit clears what an earlier `close` left behind; a `close` during the wait below
      // sets it again.
      isCalledOff = false
      const priced = await pricing.settled()
      if (!isWanted()) return undefined
      // `void` makes this undefined, the same answer as for a sheet that is no longer wanted:
      // nothing is prepared.
      if (!pricing.address?.id) return void toast(t('mall.checkout.selectAddressPrompt'))
      if (!priced?.meta.vatHash) return void toast(t('mall.checkout.reloadOrder'))
      // Draft, meta and costs come from one answer, so the order matches the price that was
      // settled.
      const { draft, meta, costs } = priced
      return { draft, meta, addressId: pricing.address.id, total: costs.total }
    },
    placed: pricing.spend,
    refused: pricing.spend,
    leaving: close,
  })
  onPageShow(purchase.resume)

  async function addCurrentCart() {
    try {
      await addToCart(choice.itemsId, choice.quantity)
    } catch (failure) {
      // An expired login closes the sheet. The failure is thrown on in either case, so that `run`
      // can deal with it.
      if (isAuthError(failure)) close()
      throw failure
    }
    toast(t('mall.detail.addCartSuccess'))
    close()
  }

  // For buying, `total` is the backend's; until that is there, and for the cart, it is price times
  // quantity, such as 45 × 2 = 90.
  return reactive({
    open,
    close,
    intent,
    choice,
    pricing,
    purchase,
    action: computed(() => t(`mall.detail.${intent.value === 'cart' ? 'addToCart' : 'buyNow'}`)),
    total: computed(
      () =>
        (intent.value === 'buy' ? pricing.costs?.total : undefined) ??
        choice.price * choice.quantity,
    ),
    busy: computed(() => isBusy('cart') || purchase.busy),

    show: (wanted: 'buy' | 'cart') =>
      run('open', async () => {
        // Intent and `open` must be set before `renew`, which asks for a price only while the
        // sheet is open for buying.
        intent.value = wanted
        open.value = true
        if (wanted === 'buy') {
          void purchase.methods.load()
          pricing.renew(0)
        }
      }),
    choose(group: string, value: string) {
      // The choice goes first, since the price is asked for what it holds. For the cart `renew`
      // ends without a request.
      choice.choose(group, value)
      pricing.renew()
    },
    setQuantity(quantity: number) {
      choice.quantity = quantity
      pricing.renew()
    },
    chooseAddress() {
      closeForGuest()
      return run('address', () => platform().router.openPage(chooseAddressPage('detail')))
    },
    async submit() {
      // `check` has already said what is missing.
      if (!choice.check()) return
      closeForGuest()
      if (intent.value === 'buy') {
        await purchase.submit()
        // An order that wasn't paid for, or was refused, has taken its price with it.
        if (open.value) void pricing.settled().catch(() => {})
      } else await run('cart', addCurrentCart, { failed: t('mall.detail.addCartFailed') })
    },
  })
}

export type PurchaseSheetState = ReturnType<typeof usePurchaseSheet>
