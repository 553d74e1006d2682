/*
 * Puts the app together in the browser and opens its first page. Services, page stack, bars and
 * router are created first and installed as the platform; then come the listeners for theme,
 * window, keyboard, taps, member and lost files. Texts and consent are awaited before the app's
 * own start, the router's start and the mounting. Once the first page reports that it is drawn,
 * the splash goes, and the remaining work waits for a quiet network.
 */
import { createApp, watch, watchEffect } from 'vue'
import { appInit } from '~/common/appInit'
import { resolveTheme } from '~/common/theme'
import '~/config/base.css'
import '~/config/tokens.css'
import { appPages } from '~/pages'
import { installPlatform } from '~/platform/current'
import { logger } from '~/platform/log'
import { applyI18nLocale, getCurrentLocale } from '~/texts/locale'
import { i18n } from '~/texts/translate'
import { askConsent, needsConsent } from './account/consent'
import App from './App.vue'
import './base.css'
import { createBars } from './bars'
import { forgetInvitation } from './device/launch'
import { chooseFirstLanguage, loadOtherTexts, loadTexts } from './firstLanguage'
import { followWindow } from './foreground'
import { whenQuiet } from './http/quiet'
import { followLostFiles } from './lostFiles'
import MissingPage from './MissingPage.vue'
import { shellPages } from './pages'
import { standAboveKeyboard } from './keyboard'
import { followMember } from './member'
import { createPageStack } from './pageStack'
import { createRouter } from './router'
import { ignoreSecondTaps } from './secondTap'
import { browserServices } from './services'
import { createTrail } from './trail'

/** Nobody waits for these: they mustn't slow the first page. */
function startBehind() {
  // The second handler answers a failed import alone: an error inside startNotices leads to no new
  // try.
  void import('~/components/notices/start').then(
    ({ startNotices }) => startNotices(),
    () => setTimeout(startBehind, 30_000),
  )
}

/** Links are often opened in a window behind the one that is read. */
function whenSeen(run: () => void) {
  // From a hidden window the next change can only be to a visible one, so a single call is enough.
  if (!document.hidden) return run()
  document.addEventListener('visibilitychange', run, { once: true })
}

/** Builds the phone around the app and opens the page that the browser was sent to. */
export async function startApp() {
  const services = browserServices()
  const stack = createPageStack()
  const bars = createBars(stack)
  // Later entries win: a shell page replaces an app page of the same path.
  const pages = {
    ...appPages,
    ...shellPages,
    'pages/agreement/agreement': () => import('./AgreementPage.vue'),
  }
  const missing = async () => ({ default: MissingPage })
  const { router, start, leavePage } = createRouter(stack, createTrail(), pages, missing)
  installPlatform({ ...services, router, bars: bars.bars })

  chooseFirstLanguage()
  // Loading begins here but is awaited further down, so the listeners are set up while the texts
  // are on their way.
  const texts = loadTexts(applyI18nLocale(i18n))
  watchEffect(() => {
    document.documentElement.lang = getCurrentLocale()
  })

  // "As the device" can mean another theme by now. Pages ask again when they show; so does the shell.
  const followTheme = () => bars.bars.setAppTheme(resolveTheme())
  // With the sync flush the theme follows in the same moment as the top page changes, not with the
  // next batch of updates.
  watch(stack.top, followTheme, { flush: 'sync' })
  followWindow(stack, followTheme)
  standAboveKeyboard()
  ignoreSecondTaps()
  followMember(stack)
  followLostFiles()

  await texts
  // Holds back appInit and the first page until the question is settled.
  if (needsConsent()) await askConsent()
  void appInit()
  forgetInvitation()
  start()

  let isDrawn = false
  function onDrawn() {
    // Further calls do nothing, so the background work is started once.
    if (isDrawn) return
    isDrawn = true
    document.getElementById('splash')?.remove()
    void whenQuiet().then(() => {
      void loadOtherTexts()
      whenSeen(startBehind)
    })
  }

  const app = createApp(App, {
    stack,
    bars,
    leavePage,
    switchTab: router.switchTab,
    onDrawn,
  })
  app.config.errorHandler = (error, _component, where) => logger.error(`[vue] ${where}`, error)
  app.mount('#app')
}
