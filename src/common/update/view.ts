/*
 * Turns the state of an update into the texts and flags that a view shows. The flags are worked
 * out first; title, line and button then each take the first case that applies, in an order of
 * their own. So a failed check can still show an offer found earlier.
 */
import { t } from '~/texts/translate'
import type { WgtUpdateState } from '../wgtUpdate'

export interface UpdateView {
  /** One sentence: is there something new? */
  title: string
  /** What goes on, or why nothing does. */
  line: string
  button: string
  isOffered: boolean
  isUpdating: boolean
  percent: number
}

const pageText = (name: string, progress = '') => t(`mine.update.${name}`, { progress })
const cardText = (name: string, progress = '') => t(`mine.drawer.${name}`, { progress })

/** How the update stands, in the words of the page and of the card in the drawer. */
export function updateView(state: WgtUpdateState): UpdateView {
  const { checking, downloading, installing, error, checked } = state
  const isDebug = state.debugRuntime || error === 'debug_runtime'
  // A debug runtime is offered nothing, even when the state says that an update exists.
  const isOffered = state.hasUpdate && !isDebug
  const isUpdating = downloading || installing
  // Whole and within 0 to 100: 41.6 gives 42, 130 gives 100, and what is no number gives 0.
  const percent = Math.min(100, Math.max(0, Math.round(Number(state.progress) || 0)))
  const progress = `${percent}%`
  // Only an answer tells that nothing newer exists.
  const isLatest = checked && !isOffered && !checking && !error && !isDebug

  // Work in progress goes before the offer, and the offer before an error.
  function line() {
    if (isDebug) return cardText('updateDebugUnsupported')
    if (checking) return cardText('updateChecking')
    if (installing) return cardText('updateInstalling')
    if (downloading) return cardText('updateDownloading', progress)
    if (isOffered) return pageText('availableSub')
    if (error) return cardText('updateCheckFailed')
    if (!state.supported) return cardText('versionUnsupported')
    return isLatest ? pageText('latestSub') : ''
  }

  function button() {
    if (checking) return pageText('checkingButton')
    if (installing) return pageText('installingButton')
    if (downloading) return pageText('downloadingButton', progress)
    if (isOffered) return pageText('startButton')
    // After an error the button keeps its plain title, since `isLatest` needs a check without one.
    return pageText(isLatest ? 'latestButton' : 'title')
  }

  // The first that holds wins: an offer keeps its title while it is being downloaded.
  const titles = [
    isOffered && 'availableTitle',
    isUpdating && 'updatingTitle',
    isLatest && 'latestTitle',
  ]
  return {
    title: pageText(titles.find(Boolean) || 'title'),
    line: line(),
    button: button(),
    isOffered,
    isUpdating,
    percent,
  }
}

/** "2.5.38" as "v2.5.38". */
export const versionText = (...names: readonly string[]): string => {
  const name = names.find(Boolean)
  return name ? `v${name}` : cardText('versionUnknown')
}
