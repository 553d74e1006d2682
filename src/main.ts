// First: all that follows may already need it.
import './shell/device/olderBrowsers'
import { startApp } from './shell'
import { consoleLog } from './shell/device/log'

const root = document.documentElement

/** The splash stays, and offers another try. */
function loseStart(reason: unknown) {
  consoleLog.error('[start]', reason)
  root.dataset.start = 'lost'
}

// The styles are a file of their own: without it nobody could read the app.
if (getComputedStyle(root).getPropertyValue('--page')) startApp().catch(loseStart)
else loseStart('The styles are missing')
