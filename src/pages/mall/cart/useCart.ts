/*
 * Loads the cart by store, lets lines be chosen, changed and removed, and hands the chosen ones to
 * the checkout as a draft. The stores are the one state behind it: items, choice and total are
 * computed from them, and an edit replaces them. A change to a line goes to the backend first and
 * shows on the page afterwards. Changes under way are gathered in one promise, which the checkout
 * awaits before it reads the lines.
 */
import { computed, reactive, shallowRef } from 'vue'
import { mallAmountText } from '~/common/amount'
import { holdTapsWhenGone } from '~/common/goneRows'
import { useTurns, type LoadState } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { shopItemPage } from '~/common/routes'
import { events } from '~/config/signals'
import {
  changeCartQuantity,
  fetchCart,
  removeCartLine,
  type CartItem,
  type CartStore,
} from '~/data/shop/checkout/cart'
import { cartDraft, keepCheckoutDraft } from '~/data/shop/checkout/order'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onEvent, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const text = (name: string) => t(`mall.cart.${name}`)

/**
 * What the checkout needs of a line, with the first image, or an empty text where there is none.
 */
const draftItem = (item: CartItem) => ({
  id: item.itemsId,
  cartId: item.cartId,
  title: item.title,
  sku: item.sku,
  price: item.price,
  shippingFee: item.shippingFee,
  quantity: item.quantity,
  image: item.images[0] ?? '',
})

/** The member's cart. Each time it comes into view everything in it is chosen again. */
export function useCart() {
  const page = usePage()
  const turns = useTurns()
  const { run, isBusy } = useMemberAction('/pages/mall/cart/cart')
  const stores = shallowRef<readonly CartStore[]>([])
  const state = shallowRef<LoadState>('idle')
  const items = computed(() => stores.value.flatMap((store) => store.items))
  holdTapsWhenGone(() => items.value.map(({ cartId }) => cartId))
  const chosen = computed(() => items.value.filter(({ selected }) => selected))
  // Goods alone, without shipping: two at 19 and one at 6 make 44.
  const total = computed(() =>
    chosen.value.reduce((sum, { price, quantity }) => sum + price * quantity, 0),
  )

  async function load() {
    // Comes before the session check, so that a logged-out load also makes an older request's
    // answer too late to fill the cart again.
    const isNewest = turns.next()
    if (!hasMemberSession()) {
      toast(text('loginRequired'))
      stores.value = []
      state.value = 'done'
      return
    }
    state.value = 'loading'
    try {
      const cart = await fetchCart()
      if (!isNewest()) return
      // A store without lines would stand there as an empty group.
      stores.value = cart.stores.filter((store) => store.items.length)
      state.value = 'done'
    } catch (failure) {
      if (!isNewest()) return
      // The stores stay as they were, so a failed load doesn't empty the page.
      state.value = 'error'
      toast(failureText(failure, 'message') || text('loadFailed'))
    }
  }
  onPageShow(() => void load())

  // `stores` is a shallow ref: editing an item in place would update nothing, so new stores with
  // new items are set.
  const change = (edit: (item: CartItem) => CartItem) =>
    (stores.value = stores.value.map((store) => ({ ...store, items: store.items.map(edit) })))

  // Goes by `cartId`, because the item objects are replaced with each edit or load. Lines that
  // aren't named keep their choice.
  const choose = (changed: readonly CartItem[], selected: boolean) => {
    const ids = changed.map(({ cartId }) => cartId)
    change((item) => (ids.includes(item.cartId) ? { ...item, selected } : item))
  }
  /** The cart as it is now, with the same lines chosen. */
  async function renew() {
    // Has to be read before the load, which replaces the items and their choice. The lines that
    // weren't chosen are remembered, so a line that is new keeps the choice it was fetched with.
    const left = items.value.filter(({ selected }) => !selected)
    await load()
    choose(left, false)
  }

  onEvent(events.cartOrdered, () => void renew())

  /** Changes that are under way: the checkout takes what comes of them. */
  let changes: Promise<unknown> = Promise.resolve()
  // The action starts at once and doesn't queue behind earlier ones. The chain serves for waiting:
  // its newest promise covers the earlier changes as well.
  const changeLine = (...action: Parameters<typeof run>) =>
    (changes = Promise.all([changes, run(...action)]))

  // `every` is true of an empty list, hence the check of the length: an empty cart isn't all
  // chosen.
  const areAllChosen = (some: readonly CartItem[]) =>
    some.length > 0 && some.every(({ selected }) => selected)

  return reactive({
    stores,
    state,
    load,
    chosen,
    total: computed(() => mallAmountText(total.value)),
    isAllChosen: computed(() => areAllChosen(items.value)),
    areAllChosen,
    isBusy: ({ cartId }: CartItem) => isBusy(cartId),
    /** Whoever has gone on to the checkout waits for what still changes. */
    isWaiting: computed(
      () => isBusy('checkout') && items.value.some(({ cartId }) => isBusy(cartId)),
    ),

    // Of two lines with one chosen, the first tap chooses both and the next one neither.
    toggle: (some: readonly CartItem[]) => choose(some, !areAllChosen(some)),
    toggleAll: () => choose(items.value, !areAllChosen(items.value)),
    open: ({ itemsId }: CartItem) =>
      itemsId > 0 && void platform().router.openPage(shopItemPage(itemsId)),

    /** A stock of 0 sets no limit. */
    canGrow: ({ stock, quantity }: CartItem) => !(stock > 0 && quantity >= stock),
    /** Where fewer are left than the line holds, one less can still be too many. */
    setQuantity: ({ cartId, stock }: CartItem, wanted: number) =>
      changeLine(
        cartId,
        async () => {
          // With 2 left, going from 5 down to 4 sends 2.
          const quantity = stock > 0 ? Math.min(wanted, stock) : wanted
          await changeCartQuantity(cartId, quantity)
          // Runs once the backend has agreed. When the call fails, this is skipped and the old
          // quantity stays.
          change((item) => (item.cartId === cartId ? { ...item, quantity } : item))
        },
        { failed: text('qtyFailed'), renew },
      ),
    remove: ({ cartId }: CartItem) =>
      changeLine(
        cartId,
        async () => {
          await removeCartLine(cartId)
          await load()
        },
        { failed: text('removeFailed'), renew },
      ),

    checkout: () =>
      run('checkout', async () => {
        // Noted at the tap, since a renewed cart can bring other choices while this waits.
        const wanted = chosen.value.map(({ cartId }) => cartId)
        await changes
        // After the wait another page may lie on top, and the checkout must not open over it.
        if (!page.onTop) return
        // Read again after the wait: a quantity set from 1 to 5 just before the tap goes along as
        // 5, and a line removed meanwhile drops out.
        const bought = items.value.filter(({ cartId }) => wanted.includes(cartId))
        if (!bought.length) return toast(text('selectProducts'))
        // Kept before the page opens, so that the draft is there when the checkout looks for it.
        keepCheckoutDraft(cartDraft(bought.map(draftItem)))
        await platform().router.openPage('/pages/mall/checkout/checkout')
      }),
  })
}
