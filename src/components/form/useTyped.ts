import { nextTick, ref, watch, type Ref } from 'vue'
import { withoutMarks } from '~/common/text'

/** What a field keeps of its text. */
export const tidied = (text: string) => withoutMarks(text).trim()

/**
 * The text of a field beside the value that is kept of it. The value never comes back into the field
 * while somebody types there: else no blank could be typed between two words. `settle` belongs to
 * the field's blur.
 */
export function useTyped(model: Ref<string>, clean: (text: string) => string = tidied) {
  const typed = ref(model.value)

  async function settle() {
    // A word that ends as the field is left reaches the value with the next drawing.
    await nextTick()
    typed.value = model.value
  }

  watch(typed, (text) => (model.value = clean(text)), { flush: 'sync' })
  watch(model, (value) => value !== clean(typed.value) && (typed.value = value))

  return { typed, settle }
}
