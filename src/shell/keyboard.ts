import { textFields } from '~/components/typing'

/** In points. With less, bars that stay in sight would leave nothing between them. */
const CRAMPED = 250

/**
 * The whole frame stands above the keyboard, and with it whatever lies at its lower edge. Some browsers
 * shrink the window for it, others lay it over the page and push that up.
 */
export function standAboveKeyboard() {
  const view = window.visualViewport
  if (!view) return
  const { style, classList } = document.documentElement
  let before = 0

  function stand(view: VisualViewport) {
    // A member who has zoomed in sees less of the window too.
    const covered = view.scale > 1.01 ? 0 : Math.round(window.innerHeight - view.height)
    style.setProperty('--keyboard', `${covered}px`)
    style.setProperty('--pushed', `${covered && Math.round(view.offsetTop)}px`)
    classList.toggle('cramped', view.height * view.scale < CRAMPED)
    // What was tapped in the lower half lies below the frame's new edge, also once a phone is turned.
    const inSight = window.innerHeight - covered
    if (covered && inSight < before) showField()
    before = inSight
  }
  for (const name of ['resize', 'scroll']) view.addEventListener(name, () => stand(view))
  stand(view)
}

function showField() {
  const field = document.activeElement
  // On a page that is still sliding in, the whole frame would scroll sideways to it.
  if (!field?.matches(textFields) || field.closest('.page-enter-active')) return
  const { left, width, bottom } = field.getBoundingClientRect()
  // Safari's engine moves a post whose comment field is in sight already, at the foot of the screen.
  const isInSight = document.elementFromPoint(left + width / 2, bottom - 1) === field
  if (!isInSight) field.scrollIntoView({ block: 'nearest' })
}
