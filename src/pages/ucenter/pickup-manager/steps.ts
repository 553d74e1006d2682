import { t } from '~/texts/translate'

/** What a runner does next with the things of a seller. */
export type PickupStep = 'picking' | 'picked' | 'cancelled' | 'cancel_completed'

export const text = (name: string) => t(`pickupManager.${name}`)

const statusNames: Readonly<Record<string, string>> = {
  requested: 'statusRequested',
  contacting: 'statusRequested',
  picking: 'statusPicking',
  picked: 'statusPicked',
  selling: 'statusPicked',
  cancelled: 'statusCancelled',
  cancel_requested: 'statusCancelRequested',
  cancel_completed: 'statusCancelCompleted',
}

export function statusText(status: string): string {
  const name = statusNames[status || 'requested']
  return name ? text(name) : status
}

/** The most urgent first; each line goes by its first name. */
const byUrgency = [
  ['cancel_requested'],
  ['picking'],
  ['cancelled'],
  ['requested', 'contacting'],
  ['picked', 'selling'],
  ['cancel_completed'],
] as const

/** The one status that stands for all that a seller has waiting. */
export const groupPrimaryStatus = (counts: Readonly<Record<string, number>>): string =>
  byUrgency.find((names) => names.some((name) => (counts[name] ?? 0) > 0))?.[0] ?? 'requested'

/** The first is what usually comes next. */
export function stepsFrom(status: string): readonly PickupStep[] {
  if (status === 'cancel_requested') return ['cancel_completed']
  if (status === 'picking') return ['picked', 'cancelled']
  return ['picked', 'selling', 'cancel_completed'].includes(status) ? [] : ['picking']
}

const stepNames = {
  picking: 'setPicking',
  picked: 'setPicked',
  cancelled: 'setCancelled',
  cancel_completed: 'setCancelCompleted',
}
export const stepText = (step: PickupStep) => text(stepNames[step])

/** Which of a seller's things take the step: the others stay as they are. */
export function groupCurrentStatusFilter(step: PickupStep, status: string): string {
  if (step === 'cancel_completed') return 'cancel_requested'
  if (step !== 'picking') return 'picking'
  return status === 'requested' ? 'requested,contacting' : status
}
