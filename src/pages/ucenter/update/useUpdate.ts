/*
 * Feeds a page that shows the app's version and offers its update. The shared `wgtUpdateState`
 * flows through computed values into a status line, rows of facts and release notes, while one tap
 * handler either repeats the check or installs. Page load starts the first check, and results come
 * back through that state, not through return values.
 */
import { computed, reactive } from 'vue'
import { minuteText } from '~/common/dates'
import { updateView, versionText } from '~/common/update/view'
import { checkAndInstallWgtUpdate, installWgtUpdate, wgtUpdateState } from '~/common/wgtUpdate'
import { platform } from '~/platform/current'
import { onPageLoad } from '~/platform/page'
import { t } from '~/texts/translate'
import { releaseNotes } from './notes'

const MB = 1024 * 1024

export function sizeText(size: unknown): string {
  // A missing size or text that is no number becomes 0, and so an empty text, which drops the row
  // from `facts`.
  const bytes = Number(size) || 0
  if (bytes <= 0) return ''
  // Kilobytes round up, so 1 byte reads "1 KB" and 1536 bytes read "2 KB"; 1572864 bytes read "1.5
  // MB".
  return bytes >= MB ? `${(bytes / MB).toFixed(1)} MB` : `${Math.ceil(bytes / 1024)} KB`
}

/** What is no date stands as the server sent it. */
function publishedText(value: unknown): string {
  if (!value) return ''
  return minuteText(new Date(value as string | number).getTime()) || String(value)
}

async function install() {
  const { error } = await installWgtUpdate({ force: true })
  if (!error) return
  const title = t('mine.drawer.updateInstallFailed')
  // With a single button there is nothing to choose, so the answer is ignored.
  await platform().feedback.confirm({ title, text: error, cancelText: null })
}

/** Follows the one state that the app has of its own version. */
export function useUpdate() {
  const state = computed(() => wgtUpdateState.value)
  const view = computed(() => updateView(state.value))
  const info = computed(() => state.value.update)
  const check = () => checkAndInstallWgtUpdate({ force: true })
  onPageLoad(() => void check())

  const isBusy = computed(() => state.value.checking || view.value.isUpdating)
  /** The last check got no answer: the next one may. */
  const isUnanswered = computed(() => {
    const { supported, error, debugRuntime } = state.value
    // An offered update rules this out, so a tap then installs instead of checking again.
    return supported && Boolean(error) && !debugRuntime && !view.value.isOffered
  })

  return reactive({
    view,
    isBusy,
    canTap: computed(() => !isBusy.value && (view.value.isOffered || isUnanswered.value)),
    status: computed(() => {
      const { checking, error } = state.value
      if (checking || view.value.isUpdating) return view.value.line
      return error === 'debug_runtime' ? '' : error
    }),
    facts: computed(() => {
      const { currentVersionName, latestVersionName } = state.value
      const runtime = platform().device.runtime()
      // Each row is a name and a value; `flatMap` leaves out rows whose value is empty.
      return [
        ['currentVersion', versionText(currentVersionName, runtime.version)],
        ['latestVersion', versionText(latestVersionName, String(info.value?.versionName ?? ''))],
        ['packageSize', sizeText(info.value?.size)],
        ['publishedAt', publishedText(info.value?.publishedAt || info.value?.publishTime)],
      ].flatMap(([name, value]) => (value ? [{ name: t(`mine.update.${name}`), value }] : []))
    }),
    notes: computed(() => releaseNotes(info.value)),
    async tap() {
      // `canTap` only tells the page how to look; this keeps a second tap from starting a second
      // run.
      if (isBusy.value) return
      if (isUnanswered.value) await check()
      else if (view.value.isOffered) await install()
    },
  })
}
