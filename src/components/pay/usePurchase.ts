import { computed, reactive, ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import {
  authenticatePaymentBiometric,
  offerBiometricPayment,
  takePaymentResume,
  type SeenPurchase,
} from '~/common/payment/biometric'
import type { PayCode } from '~/common/payment/methods'
import { isAuthError, isUnanswered } from '~/common/v1Api'
import type { CheckoutMeta } from '~/data/shop/checkout/meta'
import {
  clearCheckoutDraft,
  readCheckoutDraft,
  submitCheckout,
  type CheckoutDraft,
} from '~/data/shop/checkout/order'
import { fetchPayPasswordState } from '~/data/shop/checkout/payPassword'
import { readPlacedOrder } from '~/data/shop/checkout/placed'
import { asRecord } from '~/data/values'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { wordsOf } from '~/texts/words'
import { runPayFlow } from './payFlow'
import { usePayMethods } from './usePayMethods'
import { usePayPassword } from './usePayPassword'

const word = wordsOf({
  changed: ['订单内容有变化，请重新确认', '주문 내용이 바뀌었어요. 다시 확인해 주세요'],
})

/** What is ordered. Amounts in yuan. */
export interface Purchase {
  draft: CheckoutDraft
  addressId: number
  meta: CheckoutMeta
  total: number
  /** The part of the total that the balance pays. */
  fromBalance?: number
}

export interface PurchaseOptions {
  page: 'checkout' | 'detail'
  /** The page to come back to after a login. */
  pageUrl: () => string
  /** What stands on the page at this moment. */
  shown: () => SeenPurchase
  /**
   * Resolves with what is bought now, priced anew where that is needed. If something is missing, it
   * tells the member and resolves with nothing.
   */
  prepare: () => Promise<Purchase | undefined>
  /** Whether the member still wants to pay. Leaving the page before the payment calls it off. */
  isWanted: () => boolean
  /** Called once the order stands, so that the page forgets its draft. */
  placed?: () => void
  /** Called when the backend refuses the order: the page then asks for the price anew. */
  refused?: () => unknown
  /** Called when the member has chosen a way to pay. */
  methodChosen?: () => void
  /** Closes the sheets above this page, as another page follows or the order may stand already. */
  leaving?: () => void
}

/** Orders and pays. Goes with `PaySheets`, which draws what it asks. */
export function usePurchase(options: PurchaseOptions) {
  const { page: action, pageUrl, isWanted, shown, prepare } = options
  const { placed, refused, methodChosen, leaving } = options
  const page = usePage()
  const { run, isBusy } = useMemberAction(pageUrl)
  const methods = usePayMethods(action === 'checkout' ? 'alipay' : 'wxpay')
  const password = usePayPassword()

  /** Whether the page still shows what it did at the tap. What wasn't there yet isn't compared. */
  function stillShows(seen: SeenPurchase): boolean {
    const now = shown()
    const names = ['goods', 'addressId', 'total', 'fromBalance'] as const
    return names.every((name) => seen[name] === undefined || seen[name] === now[name])
  }

  async function confirm(
    { total, fromBalance = 0 }: Purchase,
    seen: SeenPurchase,
  ): Promise<string | undefined> {
    if (total <= 0) return ''
    await methods.load()
    const { hasPassword } = await fetchPayPasswordState()
    if (!isWanted()) return undefined
    // A fingerprint is no use where the balance pays: the backend wants the password for it.
    if (hasPassword && !fromBalance) {
      // If the sum came only after the tap, the member has yet to read it, on the password's sheet.
      const isSeen = seen.total !== undefined
      if (isSeen && (await authenticatePaymentBiometric()) === 'passed') return ''
      if (await offerBiometricPayment({ action, payload: seen })) return undefined
    }
    return password.ask(hasPassword, fromBalance || total)
  }

  /** What was sent without learning whether the order stands: one more try could buy it twice. */
  let inDoubt: CheckoutDraft | undefined
  function leaveInDoubt(draft: CheckoutDraft): Error {
    inDoubt = draft
    leaving?.()
    return new Error(t('mall.checkout.orderSnFailed'))
  }

  async function place(purchase: Purchase, given: string) {
    const { draft, addressId, meta, total, fromBalance = 0 } = purchase
    // An order ends the draft that the cart has kept, also where the member buys past the cart. A
    // draft that is kept from now on is another one, and stays.
    const ended = (draft.ifcart ? draft : readCheckoutDraft())?.cartIdString
    const reply = await submitCheckout(draft, {
      ...meta,
      addressId,
      payName: 'online',
      pdPay: fromBalance > 0,
      password: given,
    }).catch((failure: unknown) => {
      if (isUnanswered(failure)) throw leaveInDoubt(draft)
      if (isAuthError(failure) || !asRecord(failure).isApiError) throw failure
      refused?.()
      if (draft !== inDoubt) throw failure
      // If the reply to the first try got lost, this refusal may mean that the order stands already.
      inDoubt = undefined
      throw new Error(t('mall.checkout.orderSnFailed'))
    })
    const order = readPlacedOrder(reply.data, total - fromBalance)
    if (!order.paySn) throw leaveInDoubt(draft)
    if (readCheckoutDraft()?.cartIdString === ended) clearCheckoutDraft()
    placed?.()
    return order
  }

  async function buy(seen: SeenPurchase) {
    try {
      const purchase = await prepare()
      if (!purchase) return
      if (!stillShows(seen)) return toast(word('changed'))
      await runPayFlow(page, {
        page: action,
        isWanted,
        confirm: () => confirm(purchase, seen),
        place: (given) => place(purchase, given),
        provider: () => methods.chosen,
        total: purchase.total,
        leaving,
      })
    } catch (failure) {
      if (isAuthError(failure)) leaving?.()
      throw failure
    }
  }

  const busy = computed(() => isBusy('pay'))
  const choosing = ref(false)
  function openMethods() {
    choosing.value = !busy.value
    void methods.load()
  }
  const closeMethods = () => {
    choosing.value = false
  }
  function choose(code: PayCode) {
    methods.choose(code)
    closeMethods()
    methodChosen?.()
  }

  const start = (seen: SeenPurchase) =>
    run('pay', () => buy(seen), { failed: t('mall.checkout.orderFailed') })

  return reactive({
    methods,
    password,
    choosing,
    openMethods,
    closeMethods,
    choose,
    busy,
    submit: () => start(shown()),
    /** Once the page is loaded, goes on with a payment that waited while the settings were open. */
    resume() {
      const seen = takePaymentResume(action)
      if (!seen || seen.goods !== shown().goods) return
      // A member who has begun to choose another way to pay submits by themselves.
      setTimeout(() => isWanted() && !choosing.value && void start(seen), 120)
    },
  })
}
