import { computed, nextTick, ref } from 'vue'
import { failureText } from '~/common/records'
import { word } from './words'

/** What is wrong, by the name of the field; `form` speaks of the whole. */
export type Messages = Readonly<Record<string, string>>

interface FormOptions {
  /** Looks at the fields as they stand. An empty text means that nothing is wrong. */
  check(): Messages
  send(): Promise<unknown>
  /** What a refusal means here. Others speak for themselves. */
  refused?(failure: unknown): Messages | undefined
}

const wrongPlace = '[data-wrong], [role="alert"]'
const controls = 'input, textarea, button, [tabindex]'

/** Brings the first thing that is wrong into sight, and the keyboard with it. */
export async function showWrong(form?: EventTarget | null) {
  await nextTick()
  const place = (form as Element | null | undefined)?.querySelector(wrongPlace)
  place?.scrollIntoView({ block: 'nearest' })
  place?.querySelector<HTMLElement>(controls)?.focus({ preventScroll: true })
}

/**
 * A form keeps what was typed, says what is wrong under the field until it is mended, and is sent
 * once at a time. `submit` takes the form's own event.
 */
export function useForm({ check, send, refused }: FormOptions) {
  const marked = ref<readonly string[]>([])
  const refusal = ref<Messages>({})
  const busy = ref(false)

  const messages = computed<Messages>(() => {
    const found = marked.value.length ? check() : {}
    return {
      ...refusal.value,
      ...Object.fromEntries(marked.value.map((name) => [name, found[name] ?? ''])),
    }
  })

  async function submit(event?: Event) {
    if (busy.value) return
    marked.value = Object.entries(check()).flatMap(([name, text]) => (text ? [name] : []))
    if (marked.value.length) {
      refusal.value = {}
      return showWrong(event?.target)
    }
    busy.value = true
    try {
      // Until then the old refusal stands: without its line all below would move up under the finger.
      await send()
      refusal.value = {}
    } catch (failure) {
      const text = failureText(failure, 'message', 'errMsg') || word('failed')
      refusal.value = refused?.(failure) ?? { form: text }
      void showWrong(event?.target)
    } finally {
      busy.value = false
    }
  }

  return { messages, busy, submit }
}
