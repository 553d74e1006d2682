import { computed, reactive, ref } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import {
  authenticatePaymentBiometric,
  offerBiometricPayment,
  takePaymentResume,
} from '~/common/payment/biometric'
import type { PayCode } from '~/common/payment/methods'
import { isAuthError } from '~/common/v1Api'
import type { CheckoutMeta } from '~/data/shop/checkout/meta'
import { clearCheckoutDraft, submitCheckout, type CheckoutDraft } from '~/data/shop/checkout/order'
import { fetchPayPasswordState } from '~/data/shop/checkout/payPassword'
import { readPlacedOrder } from '~/data/shop/checkout/placed'
import { asRecord } from '~/data/values'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { runPayFlow } from './payFlow'
import { usePayMethods } from './usePayMethods'
import { usePayPassword } from './usePayPassword'

/** What the member has seen and wants. Amounts in yuan. */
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
  /** What guests read; without it they come to the login. */
  guestText?: string
  /** The purchase as it stands now, priced anew where it has to be; says itself what is missing. */
  prepare: () => Promise<Purchase | undefined>
  /** Who has gone away from it before the order is placed has called it off. */
  isWanted?: () => boolean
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
  const { page: action, pageUrl, guestText, prepare } = options
  const { placed, refused, methodChosen, leaving } = options
  const page = usePage()
  const { isWanted = () => page.onTop } = options
  const { run, isBusy } = useMemberAction(pageUrl)
  const methods = usePayMethods(action === 'checkout' ? 'alipay' : 'wxpay')
  const password = usePayPassword()

  async function confirm({ total, fromBalance = 0 }: Purchase): Promise<string | undefined> {
    if (total <= 0) return ''
    await methods.load()
    const { hasPassword } = await fetchPayPasswordState()
    if (!isWanted()) return undefined
    // Only the password opens the balance.
    if (hasPassword && !fromBalance) {
      const answer = await authenticatePaymentBiometric()
      if (answer === 'passed') return ''
      if (await offerBiometricPayment({ action, payload: {} })) return undefined
    }
    return password.ask(hasPassword, fromBalance || total)
  }

  let unanswered: CheckoutDraft | undefined
  /** Without an answer: one more try would buy it again, or be refused because it is bought. */
  function mayStand(draft: CheckoutDraft): Error {
    unanswered = draft
    leaving?.()
    return new Error(t('mall.checkout.orderSnFailed'))
  }

  async function place(purchase: Purchase, given: string) {
    const { draft, addressId, meta, total, fromBalance = 0 } = purchase
    const reply = await submitCheckout(draft, {
      ...meta,
      addressId,
      payName: 'online',
      pdPay: fromBalance > 0,
      password: given,
    }).catch((failure: unknown) => {
      if (isAuthError(failure)) throw failure
      const isRefused = asRecord(failure).isApiError && draft !== unanswered
      if (!isRefused) throw mayStand(draft)
      refused?.()
      throw failure
    })
    const order = readPlacedOrder(reply.data, total - fromBalance)
    if (!order.paySn) throw mayStand(draft)
    clearCheckoutDraft()
    placed?.()
    return order
  }

  async function buy() {
    try {
      const purchase = await prepare()
      if (!purchase) return
      await runPayFlow(page, {
        page: action,
        async confirm() {
          const given = await confirm(purchase)
          return isWanted() ? given : undefined
        },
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
  async function openMethods() {
    await methods.load()
    choosing.value = !busy.value
  }
  const closeMethods = () => {
    choosing.value = false
  }
  function choose(code: PayCode) {
    methods.choose(code)
    closeMethods()
    methodChosen?.()
  }

  const submit = () => run('pay', buy, { guestText, failed: t('mall.checkout.orderFailed') })

  return reactive({
    methods,
    password,
    choosing,
    openMethods,
    closeMethods,
    choose,
    busy,
    submit,
    /** Goes on with what has waited for the settings, once the page has its data again. */
    resume() {
      if (takePaymentResume(action)) setTimeout(() => page.onTop && void submit(), 120)
    },
  })
}
