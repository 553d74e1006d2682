import type { BiometricMode } from '~/platform/biometrics'
import { platform } from '~/platform/current'
import { readStored, writeStored } from '~/platform/store'
import { asRecord } from './records'

/** What fingerprint or face confirm on this phone, whoever is logged in. */
export interface BiometricSettings {
  /** Empty until the member has set one up. */
  mode: BiometricMode | ''
  login: boolean
  payment: boolean
  sensitive: boolean
}

const SETTINGS = 'QUILMAR_BIOMETRIC_SETTINGS'
const MODES: readonly BiometricMode[] = ['fingerPrint', 'facial']

export function readBiometricSettings(): BiometricSettings {
  const { mode, login, payment, sensitive } = asRecord(readStored(SETTINGS))
  return {
    mode: MODES.find((each) => each === mode) ?? '',
    login: login === true,
    payment: payment === true,
    sensitive: sensitive === true,
  }
}

export const saveBiometricSettings = (settings: BiometricSettings): boolean =>
  writeStored(SETTINGS, settings)

const isBiometricEnrolled = (mode: BiometricMode): Promise<boolean> =>
  platform()
    .biometrics.biometricEnrolled(mode)
    .catch(() => false)

/** The first way that works on this phone: the member's own, fingerprint, face; else none. */
export async function pickBiometricMode(saved: BiometricMode | ''): Promise<BiometricMode | ''> {
  const supported = await platform()
    .biometrics.biometricModes()
    .catch((): BiometricMode[] => [])
  for (const mode of new Set([saved, ...MODES])) {
    if (mode && supported.includes(mode) && (await isBiometricEnrolled(mode))) return mode
  }
  return ''
}

/** Resolves with whether the member has passed; it never rejects. */
export async function checkBiometrics(
  mode: BiometricMode,
  purpose: string,
  prompt: string,
): Promise<boolean> {
  const challenge = `quilmar-${purpose}-${Date.now()}`
  try {
    const { errCode } = await platform().biometrics.biometricCheck({
      modes: [mode],
      challenge,
      prompt,
    })
    return errCode === 0
  } catch {
    return false
  }
}
