import { choosesWord, textFields } from '../typing'

/** The keyboard's "next" goes on to the next field. Otherwise it would send a form half filled. */
export function toNextField(event: KeyboardEvent) {
  const field = event.target
  if (!(field instanceof HTMLInputElement) || choosesWord(event)) return
  event.preventDefault()
  if (!field.matches(textFields)) return
  const fields = [...(field.form?.querySelectorAll<HTMLElement>(textFields) ?? [])]
  const next = fields[fields.indexOf(field) + 1]
  if (!next) return field.blur()
  next.focus({ preventScroll: true })
  next.scrollIntoView({ block: 'nearest' })
}
