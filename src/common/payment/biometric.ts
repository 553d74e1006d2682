import { checkBiometrics, pickBiometricMode, readBiometricSettings } from '~/common/biometrics'
import { asRecord } from '~/common/records'
import { settingsPage } from '~/common/routes'
import { notes } from '~/config/signals'
import { platform } from '~/platform/current'
import { readStored, removeStored, writeStored } from '~/platform/store'
import { t } from '~/texts/translate'

/** "disabled": the member hasn't turned it on; "unavailable": it is on, but this phone can't. */
export type BiometricAnswer = 'passed' | 'failed' | 'disabled' | 'unavailable'

const isEnabled = () => {
  const { payment, mode } = readBiometricSettings()
  return payment && mode !== ''
}

/** Asks for fingerprint or face where the member confirms payments that way. */
export async function authenticatePaymentBiometric(): Promise<BiometricAnswer> {
  if (!isEnabled()) return 'disabled'
  const mode = await pickBiometricMode(readBiometricSettings().mode)
  if (!mode) return 'unavailable'
  const prompt = t('mall.checkout.biometricAuthContent')
  return (await checkBiometrics(mode, 'pay', prompt)) ? 'passed' : 'failed'
}

export type WaitingPage = 'checkout' | 'detail' | 'orders'

/** What a page shows of an order that doesn't stand yet. Missing is what it can't tell so far. */
export interface SeenPurchase {
  /** As its draft writes them. */
  goods?: string
  addressId?: number
  /** Amounts in yuan, in the backend's words. */
  total?: number
  fromBalance?: number
}

/** A payment that waits while its member turns the confirmation on in the settings. */
export interface PaymentBiometricResume {
  action: WaitingPage
  /** Of the order that waits, where there is one already; else what the member has seen of it. */
  payload: SeenPurchase & { paySn?: string; payment?: string }
}

const RESUME = notes.paymentWaiting.name
const LASTS = 600_000

export function savePaymentResume({ action, payload }: PaymentBiometricResume) {
  writeStored(RESUME, { action, payload, ready: false, createdAt: Date.now() })
}

/** The settings say so once the member confirms payments by fingerprint or face. */
export function readyPaymentResume() {
  const record = asRecord(readStored(RESUME))
  if (record.action) writeStored(RESUME, { ...record, ready: true, readyAt: Date.now() })
}

/** The payment that has waited for this page, once. */
export function takePaymentResume(
  action: WaitingPage,
): PaymentBiometricResume['payload'] | undefined {
  const record = asRecord(readStored(RESUME))
  const isOld = Date.now() - Number(record.createdAt ?? 0) > LASTS
  const isMine = record.ready === true && record.action === action
  if (isOld || isMine) removeStored(RESUME)
  return isMine && !isOld ? asRecord(record.payload) : undefined
}

/**
 * Offers to confirm payments by fingerprint or face, where the phone can and nobody has turned it on.
 * True when the member has gone to the settings: then the payment waits.
 */
export async function offerBiometricPayment(waiting: PaymentBiometricResume): Promise<boolean> {
  if (isEnabled() || !(await pickBiometricMode(readBiometricSettings().mode))) return false
  const text = (name: string) => t(`mall.checkout.biometricSetup${name}`)
  const accepted = await platform().feedback.confirm({
    title: text('Title'),
    text: text('Content'),
    confirmText: text('Confirm'),
    cancelText: text('Cancel'),
  })
  if (!accepted) return false
  savePaymentResume(waiting)
  const query = { type: 'security', resumePayment: 1, resumeAction: waiting.action } as const
  await platform().router.openPage(settingsPage(query))
  return true
}
