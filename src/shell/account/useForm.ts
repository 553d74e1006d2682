import { ref } from 'vue'
import { asRecord } from '~/common/records'
import { accountText } from './texts'

/** What is wrong, by the name of the field; `form` speaks of the whole. */
export type Messages = Readonly<Record<string, string>>

interface FormOptions {
  /** Looks at the fields as they stand. An empty text means that nothing is wrong. */
  check(): Messages
  send(): Promise<void>
  /** What a refusal of the account service means here, by its code. */
  refusals?: Readonly<Record<string, () => Messages>>
}

/** A form keeps what was typed, says what is wrong under the field, and is sent once at a time. */
export function useForm({ check, send, refusals = {} }: FormOptions) {
  const messages = ref<Messages>({})
  const busy = ref(false)

  function messagesOf(failure: unknown): Messages {
    const { errCode, errMsg } = asRecord(failure)
    // Only the network's own texts are in the member's language.
    const text = errCode || !errMsg ? accountText('failed') : String(errMsg)
    return refusals[String(errCode)]?.() ?? { form: text }
  }

  async function submit() {
    if (busy.value) return
    messages.value = check()
    if (Object.values(messages.value).some(Boolean)) return
    busy.value = true
    try {
      await send()
    } catch (failure) {
      messages.value = messagesOf(failure)
    } finally {
      busy.value = false
    }
  }

  return { messages, busy, submit }
}
