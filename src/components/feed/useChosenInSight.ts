import { onMounted, watch, type Ref } from 'vue'

/** A row of buttons that is wider than the screen scrolls to the one that is pressed. */
export function useChosenInSight(
  row: Readonly<Ref<HTMLElement | null>>,
  chosen: Ref<unknown> | (() => unknown),
) {
  function showChosen(behavior: ScrollBehavior) {
    const button = row.value?.querySelector<HTMLElement>('[aria-pressed="true"]')
    if (!row.value || !button) return
    const left = button.offsetLeft - (row.value.clientWidth - button.offsetWidth) / 2
    row.value.scrollTo({ left, behavior })
  }
  watch(chosen, () => showChosen('smooth'), { flush: 'post' })
  onMounted(() => {
    // A new row stands at its beginning: to ask where would lay out the page before its time.
    const isFirst = row.value?.querySelector('[aria-pressed]')?.matches('[aria-pressed="true"]')
    if (!isFirst) showChosen('instant')
  })
}
