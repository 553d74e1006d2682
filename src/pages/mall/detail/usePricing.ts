import { computed, reactive, ref, shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { notes } from '~/config/signals'
import { fetchAddressList } from '~/data/shop/account/addresses'
import type { CheckoutMeta } from '~/data/shop/checkout/meta'
import { directDraft, fetchCheckoutPreview, type CheckoutDraft } from '~/data/shop/checkout/order'
import { mapCheckoutPreview, type DeliveryAddress } from '~/data/shop/checkout/preview'
import { onPageShow, onPageUnload } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { directCosts, type DirectCosts } from './amounts'
import type { Choice } from './useChoice'

/** Quick taps ask for one price. */
const PAUSE = 260

interface Priced {
  draft: CheckoutDraft
  meta: CheckoutMeta
  costs: DirectCosts
}

/** What the chosen goods cost at this address, in the backend's words. While `isPaying` that stays. */
export function usePricing(choice: Choice, isWanted: () => boolean, isPaying: () => boolean) {
  const turns = useTurns()
  /** Null where the member has none. */
  const address = shallowRef<DeliveryAddress | null>()
  const priced = shallowRef<Priced>()
  const busy = ref(false)
  /** An order has taken the price, or was refused for it: it shows until there is another. */
  let isSpent = false
  /** Whether the address still is one of the member's. */
  let isKnown = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let newest: Promise<void> = Promise.resolve()

  async function ask(isNewest: () => boolean) {
    if (!isKnown) {
      const { list, defaultAddress } = await fetchAddressList()
      if (!isNewest()) return
      const known = list.find(({ id }) => id === address.value?.id)
      address.value = known ?? defaultAddress ?? null
      isKnown = Boolean(address.value)
    }
    const { itemsId, quantity, price } = choice
    const draft = directDraft(itemsId, quantity)
    const { data, meta } = await fetchCheckoutPreview(draft, address.value?.id)
    if (!isNewest()) return
    const preview = mapCheckoutPreview(data)
    const items = preview.items.length ? preview.items : [{ price, quantity }]
    if (preview.address) address.value = preview.address
    priced.value = { draft, meta, costs: directCosts({ ...preview, items }, meta) }
    isSpent = false
  }

  /** Rejects when there is no price to be had. */
  function load(): Promise<void> {
    clearTimeout(timer)
    timer = undefined
    if (!isWanted() || !choice.isWhole) return Promise.resolve()
    const isNewest = turns.next()
    busy.value = true
    newest = ask(isNewest).finally(() => {
      if (isNewest()) busy.value = false
    })
    return newest
  }

  /** What stood before holds no more. */
  function renew(pause = PAUSE) {
    turns.cancel()
    priced.value = undefined
    busy.value = isWanted() && choice.isWhole
    clearTimeout(timer)
    // Whoever submits hears of a failure.
    timer = setTimeout(() => void load().catch(() => {}), pause)
  }
  onPageUnload(() => clearTimeout(timer))

  onPageShow(() => {
    if (isPaying()) return
    const fresh = takeNote(notes.addressChosen) as DeliveryAddress | undefined
    if (fresh?.id) address.value = fresh
    // Without a choice the page of addresses may have changed or removed the one that was here.
    isKnown = Boolean(fresh?.id)
    renew(0)
  })

  return reactive({
    address,
    busy,
    /** Nothing before there is an answer. */
    costs: computed(() => priced.value?.costs),
    renew,
    /** The price of what is chosen now: waits for it, and asks once more where none has come. */
    async settled(): Promise<Priced | undefined> {
      let awaited
      do {
        awaited = timer === undefined ? newest : load()
        await awaited.catch(() => {})
      } while (timer !== undefined || awaited !== newest)
      if (isSpent || !priced.value?.meta.vatHash) await load()
      return priced.value
    },
    spend() {
      turns.cancel()
      isKnown = false
      isSpent = true
    },
  })
}
