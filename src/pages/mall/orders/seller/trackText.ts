/*
 * Turns the tracking of a parcel into plain text for a dialog, with empty parts dropped so that
 * they leave no blank lines.
 */
import {
  stageDescription,
  stageTitle,
  trackLine,
  type ShippingStage,
} from '~/data/shop/orders/stages'
import type { DeliveryTracking } from '~/data/shop/seller/orders'
import { t } from '~/texts/translate'

const lines = (...texts: string[]) => texts.filter(Boolean).join('\n')

/**
 * Takes the first four track lines of a stage, however many there are.
 */
const stageText = (stage: ShippingStage) =>
  lines(
    stageTitle(stage),
    stageDescription(stage),
    [stage.expressName, stage.shippingCode].filter(Boolean).join(' '),
    stage.shippingTime,
    ...stage.list.slice(0, 4).map(trackLine),
  )

/** Where a parcel is: each stretch of its way, else the latest that the company reports. */
export function trackText({ stages, shippingCode, list }: DeliveryTracking): string {
  if (stages.length) return stages.map(stageText).join('\n\n')
  const code = shippingCode && t('mall.orders.shippingCodeLabel', { code: shippingCode })
  // Without a code or any entries this gives an empty string.
  return lines(code, ...list.slice(0, 6).map(trackLine))
}
