import { reactive, ref } from 'vue'
import { failureText } from '~/common/records'
import { isAuthError } from '~/common/v1Api'
import { setPayPassword, verifyPayPassword } from '~/data/shop/checkout/payPassword'
import { toast } from '~/platform/feedback'
import { onPageUnload } from '~/platform/page'
import { t } from '~/texts/translate'

const LENGTH = 6
/** In milliseconds: long enough to see the last dot appear. */
const PAUSE = 120

/** "verify" asks for the password; "first" and "again" have the member choose one and repeat it. */
type Step = 'verify' | 'first' | 'again'

/** Asks for the pay password, or has the member set one up. */
export function usePayPassword() {
  const step = ref<Step>()
  const entry = ref('')
  const amount = ref(0)
  const busy = ref(false)
  let first = ''
  let answer: ((password?: string | Promise<never>) => void) | undefined

  function begin(next?: Step) {
    step.value = next
    entry.value = ''
    if (next !== 'again') first = ''
  }

  function close(password?: string | Promise<never>) {
    busy.value = false
    begin()
    answer?.(password)
    answer = undefined
  }
  onPageUnload(() => close())

  async function send(password: string) {
    const isNew = step.value === 'again'
    try {
      await (isNew ? setPayPassword : verifyPayPassword)(password)
      close(password)
    } catch (failure) {
      if (isAuthError(failure)) return close(Promise.reject(failure))
      const fallback = isNew ? 'passwordSetupFailed' : 'passwordWrong'
      toast(failureText(failure, 'message') || t(`mall.checkout.${fallback}`))
      begin(isNew ? 'first' : 'verify')
    }
  }

  async function take(password: string) {
    if (step.value === 'first') {
      first = password
      begin('again')
    } else if (step.value === 'again' && password !== first) {
      toast(t('mall.checkout.passwordMismatch'))
      begin('first')
    } else await send(password)
  }

  async function press(key: string) {
    if (busy.value || !step.value) return
    if (key === 'clear') return begin(step.value === 'again' ? 'first' : step.value)
    if (key === 'delete') {
      if (!entry.value && step.value === 'again') return begin('first')
      entry.value = entry.value.slice(0, -1)
      return
    }
    entry.value += key
    if (entry.value.length < LENGTH) return
    busy.value = true
    await new Promise((done) => setTimeout(done, PAUSE))
    if (step.value) await take(entry.value)
    busy.value = false
  }

  return reactive({
    step,
    entry,
    amount,
    busy,
    press,
    /** Closes the sheet, unless the password has been sent: that can't be taken back. */
    leave: () => busy.value || close(),
    /** Resolves with the accepted password, or with nothing when the sheet was closed. */
    ask(hasPassword: boolean, sum: number): Promise<string | undefined> {
      amount.value = sum
      begin(hasPassword ? 'verify' : 'first')
      return new Promise((resolve) => (answer = resolve))
    },
  })
}

export type PayPassword = ReturnType<typeof usePayPassword>
