/*
 * Keeps the switches for fingerprint and face in step with what the phone has stored. Switching on
 * takes an enrolled finger or face, a passed check and a successful save, in that order; switching
 * off just saves. When the page was opened for a waiting payment, a save that leaves payments
 * allowed marks it as ready and closes the page after a short pause.
 */
import { computed, ref } from 'vue'
import {
  readBiometricSettings,
  saveBiometricSettings,
  type BiometricSettings,
} from '~/common/biometrics'
import { createBusyGuard } from '~/common/loader'
import { readyPaymentResume } from '~/common/payment/biometric'
import type { BiometricMode } from '~/platform/biometrics'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { logger } from '~/platform/log'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { biometricModes, type BiometricUse } from './settingsTexts'

/** Time to read that it is on, before the page goes back to the payment. */
const BEFORE_LEAVING = 450

/**
 * A failed question counts as not enrolled. The member has been told in both cases, so the caller
 * just stops.
 */
async function isEnrolled(mode: BiometricMode, title: string): Promise<boolean> {
  try {
    const enrolled = await platform().biometrics.biometricEnrolled(mode)
    if (!enrolled) toast(t('settings.deviceNoOpen') + title)
    return enrolled
  } catch (failure) {
    logger.error('[settings] biometrics of this phone', failure)
    toast(title + t('settings.fail'))
    return false
  }
}

/** The member shows finger or face. Whatever goes wrong has been said. */
async function startSoterAuthentication(mode: BiometricMode): Promise<boolean> {
  if (!(await isEnrolled(mode, t(`settings.${mode}`)))) return false
  try {
    const { errCode } = await platform().biometrics.biometricCheck({
      modes: [mode],
      challenge: `quilmar-${Date.now()}`,
      prompt: t('settings.biometricAuthContent'),
    })
    // A check can fail in two ways, by a code other than 0 or by throwing; both end as false.
    if (errCode !== 0) toast(t('settings.failTip'))
    return errCode === 0
  } catch {
    toast(t('settings.authFailed'))
    return false
  }
}

/** What fingerprint or face confirm on this phone. A payment can wait for its member to say so. */
export function useBiometrics() {
  const page = usePage()
  const guard = createBusyGuard()
  const supportMode = ref<BiometricMode[]>([])
  const biometric = ref(readBiometricSettings())
  const modes = computed(() => biometricModes(supportMode.value))
  let isPaymentWaiting = false

  onPageLoad(({ resumePayment, resumeAction }) => {
    // Both parameters are needed; without an action the page behaves as if opened from the
    // settings.
    isPaymentWaiting = resumePayment === '1' && Boolean(resumeAction)
    platform()
      .biometrics.biometricModes()
      .then((supported) => {
        supportMode.value = supported
      })
      .catch((failure: unknown) => logger.error('[settings] no biometrics', failure))
  })
  onPageShow(() => {
    // Replaces what is shown with what is stored whenever the page comes up.
    biometric.value = readBiometricSettings()
  })

  /** What the phone doesn't keep isn't shown either: the switch goes back. */
  function save(changes: Partial<BiometricSettings>): boolean {
    // Fields that aren't named keep their value, so allowing payments doesn't switch off the
    // login.
    const settings = { ...biometric.value, ...changes }
    const isSaved = saveBiometricSettings(settings)
    if (isSaved) biometric.value = settings
    else toast(t('common.failed'))
    return isSaved
  }

  function finishPaymentBiometricResume() {
    const { payment, mode } = biometric.value
    // Runs after each switching on, but allowing just the login leaves the payment waiting and the
    // page open.
    if (!isPaymentWaiting || !payment || !mode) return
    readyPaymentResume()
    // Nothing cancels this timer, so it may fire after the member has gone back by hand; `leave`
    // must not lead back again then.
    setTimeout(() => void page.leave(), BEFORE_LEAVING)
  }

  async function turnOn(mode: BiometricMode | undefined, changes: Partial<BiometricSettings>) {
    // There is no mode when none is stored and the phone supports none or hasn't answered yet.
    if (!mode) return toast(t('settings.biometricUnsupported'))
    if (!(await startSoterAuthentication(mode))) return
    // The mode that was just confirmed is stored together with the change, so neither is kept
    // without the other.
    if (!save({ mode, ...changes })) return
    toast(t('settings.biometricSaved'))
    finishPaymentBiometricResume()
  }

  // For a waiting payment, one confirmation also allows payments; otherwise the uses stay as they
  // are.
  const activateBiometric = (mode: BiometricMode | undefined) =>
    guard.run('biometrics', () => turnOn(mode, isPaymentWaiting ? { payment: true } : {}))

  // The stored mode goes first, then the first supported one: the fingerprint where the phone has
  // both.
  const ownMode = () => biometric.value.mode || modes.value[0]

  return {
    biometric,
    modes,
    activateBiometric,

    async toggleBiometricMaster(on: boolean) {
      if (on) return activateBiometric(ownMode())
      // Clears the mode along with all uses, so the next switching on picks a mode anew.
      if (save({ mode: '', login: false, payment: false, sensitive: false })) {
        toast(t('settings.biometricDisabled'))
      }
    },

    async switchBiometricUse(key: BiometricUse, on: boolean) {
      // Shares its guard key with activateBiometric, as both start a check. Switching off needs
      // none and keeps the mode.
      if (on) await guard.run('biometrics', () => turnOn(ownMode(), { [key]: true }))
      else save({ [key]: false })
    },
  }
}
