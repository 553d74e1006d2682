export type BiometricMode = 'fingerPrint' | 'facial'

/**
 * The app asks for payments alone. Logins and changes of the account are pages of the shell: where
 * the member has switched `login` or `sensitive` on in the settings, these ask for finger or face.
 */
export interface Biometrics {
  biometricModes(): Promise<BiometricMode[]>
  biometricEnrolled(mode: BiometricMode): Promise<boolean>
  /** Passed only with `errCode` 0. */
  biometricCheck(options: {
    modes: [BiometricMode]
    challenge: string
    prompt: string
  }): Promise<{ errCode: number }>
}
