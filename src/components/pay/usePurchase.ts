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
  /** What of it the balance pays. */
  fromBalance?: number
}

export interface PurchaseOptions {
  page: 'checkout' | 'detail'
  /** Where a login comes back to. */
  pageUrl: () => string
  /** What stands on the page at this moment. */
  shown: () => SeenPurchase
  /** The purchase as it stands now, priced anew where it has to be; says itself what is missing. */
  prepare: () => Promise<Purchase | undefined>
  /** Who has gone away from it before the payment begins has called it off. */
  isWanted: () => boolean
  /** The order stands: the page forgets its draft. */
  placed?: () => void
  /** The backend wants no such order: the page asks for its price anew, and the member submits again. */
  refused?: () => unknown
  /** The member has gone through the ways to pay. */
  methodChosen?: () => void
  /** Another page follows, or the order may stand already: closes what lies above this page. */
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

  /** Whether the page still shows what it did at the tap; what came later can't have changed. */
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
    // Only the password opens the balance.
    if (hasPassword && !fromBalance) {
      // A sum that has come since the tap is read on the password's sheet.
      const isSeen = seen.total !== undefined
      if (isSeen && (await authenticatePaymentBiometric()) === 'passed') return ''
      if (await offerBiometricPayment({ action, payload: seen })) return undefined
    }
    return password.ask(hasPassword, fromBalance || total)
  }

  /** What may be ordered already, as its payment number never came: one more try could buy it again. */
  let inDoubt: CheckoutDraft | undefined
  function leaveInDoubt(draft: CheckoutDraft): Error {
    inDoubt = draft
    leaving?.()
    return new Error(t('mall.checkout.orderSnFailed'))
  }

  async function place(purchase: Purchase, given: string) {
    const { draft, addressId, meta, total, fromBalance = 0 } = purchase
    // A purchase at once ends what the cart has kept, too; another may be kept meanwhile.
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
      // The first refusal after a lost reply may mean that it is bought.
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
    /** Goes on with what has waited for the settings, once the page has its data again. */
    resume() {
      const seen = takePaymentResume(action)
      if (!seen || seen.goods !== shown().goods) return
      // Who has begun to choose something else submits again.
      setTimeout(() => isWanted() && !choosing.value && void start(seen), 120)
    },
  })
}
