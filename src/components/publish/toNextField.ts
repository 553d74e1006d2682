const written = 'input:not([type="checkbox"]), textarea'

/** The keyboard's "next" goes on to the next field. Otherwise it would send a form half filled. */
export function toNextField(event: KeyboardEvent) {
  const field = event.target
  // While a word is being composed, the key belongs to it.
  if (!(field instanceof HTMLInputElement) || event.isComposing) return
  event.preventDefault()
  if (!field.matches(written)) return
  const fields = [...(field.form?.querySelectorAll<HTMLElement>(written) ?? [])]
  const next = fields[fields.indexOf(field) + 1]
  if (!next) return field.blur()
  next.focus({ preventScroll: true })
  next.scrollIntoView({ block: 'nearest' })
}
