export type BiometricMode = 'fingerPrint' | 'facial'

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
