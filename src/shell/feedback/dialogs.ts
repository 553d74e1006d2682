import { shallowReactive, type Component } from 'vue'
import { openOverlay } from '../overlays'
import { holdTaps } from './notices'

interface OpenDialog {
  id: number
  component: Component
  props: Readonly<Record<string, unknown>>
}

/** Drawn by the host above all pages, the newest on top. */
export const openDialogs = shallowReactive<OpenDialog[]>([])

let lastId = 0

/** Shows a component until it emits `answer` or `dismiss`, or until system back takes it away. */
export function openDialog<Answer>(
  component: Component,
  props: Readonly<Record<string, unknown>>,
  dismissed: Answer,
): Promise<Answer> {
  return new Promise((resolve) => {
    const onDismiss = () => onAnswer(dismissed)
    const dialog = { id: ++lastId, component, props: { ...props, onAnswer, onDismiss } }
    const removeOverlay = openOverlay(onDismiss)
    openDialogs.push(dialog)
    holdTaps()

    function onAnswer(answer: Answer) {
      removeOverlay()
      holdTaps()
      const index = openDialogs.indexOf(dialog)
      if (index >= 0) openDialogs.splice(index, 1)
      resolve(answer)
    }
  })
}
