import { reactive, ref, shallowRef } from 'vue'
import { loadPayMethods, normalizePayProvider, type PayCode } from '~/common/payment/methods'

/** The ways to pay, and the one that the member has chosen. */
export function usePayMethods(usual: PayCode, { wechatFirst = true } = {}) {
  const codes = shallowRef<readonly PayCode[]>([])
  const chosen = ref(usual)

  const keepOffered = () => {
    const [first] = codes.value
    if (first && !codes.value.includes(chosen.value)) chosen.value = first
  }

  return reactive({
    codes,
    chosen,
    choose(code: unknown) {
      chosen.value = normalizePayProvider(code)
      keepOffered()
    },
    /** Asks the payment service which ways there are, only the first time. */
    async load() {
      if (codes.value.length) return
      const offered = await loadPayMethods()
      const rank = (code: PayCode) => (wechatFirst && code === 'wxpay' ? 0 : 1)
      codes.value = offered.sort((one, other) => rank(one) - rank(other))
      keepOffered()
    },
  })
}
