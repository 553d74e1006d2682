/*
 * Reads and switches push messages and clears the app's saved files for a settings view. The shown
 * push state is read again at each show of the page, and a tap writes the switch and the shown
 * value together. Clearing runs in a busy guard behind a blocking loader, and a second listing of
 * the files decides which toast ends it.
 */
import { ref } from 'vue'
import { createBusyGuard } from '~/common/loader'
import { pushSwitch } from '~/common/pushSwitch'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { logger } from '~/platform/log'
import { onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

/** A phone that comes back from its own settings needs a moment to know them. */
const BEFORE_ASKING = 300

/** Whether all files are gone that the app has saved. */
async function removeSavedFiles(): Promise<boolean> {
  const { savedFiles, removeSavedFile } = platform().media
  // A platform that can't list or remove saved files counts as cleared.
  if (!savedFiles || !removeSavedFile) return true
  const files = await savedFiles()
  // One file that can't be removed must not keep the others from going, so single failures are
  // ignored here.
  await Promise.allSettled(files.map(({ filePath }) => removeSavedFile(filePath)))
  return (await savedFiles()).length === 0
}

export function usePhoneSettings() {
  const page = usePage()
  const guard = createBusyGuard()
  /** "unknown" on a phone that doesn't say. */
  const pushIsOn = ref<boolean | 'wait' | 'unknown'>('wait')

  onPageShow(() => {
    setTimeout(() => {
      // The page may have closed during the wait. A plain `false` is kept; only null or undefined
      // becomes "unknown".
      if (!page.closed) pushIsOn.value = pushSwitch.isOn() ?? 'unknown'
    }, BEFORE_ASKING)
  })

  return {
    pushIsOn,

    togglePush(on: boolean) {
      pushSwitch[on ? 'on' : 'off']()
      pushIsOn.value = on
    },

    clearTmp: () =>
      guard.run('files', async () => {
        const { feedback } = platform()
        feedback.showLoading(t('settings.clearing'), { blocking: true })
        // A failure turns into `false` here, so the lines below still run and the blocking loader
        // doesn't stay.
        const isClear = await removeSavedFiles().catch((failure: unknown) => {
          logger.error('[settings] saved files', failure)
          return false
        })
        feedback.hideLoading()
        toast(t(isClear ? 'settings.clearedSuccessed' : 'common.failed'))
      }),
  }
}
