import { isKorean } from '~/texts/locale'
import { t } from '~/texts/translate'
import { asRecord, numberIn, textIn, toValueList, type LooseRecord } from '~/data/values'

/** A stretch of the way to the buyer, such as the one to the border and the one behind it. */
export interface ShippingStage {
  stage: string
  title: string
  titleZh: string
  description: string
  descriptionZh: string
  expressId: number
  expressCode: string
  expressName: string
  expressUrl: string
  shippingCode: string
  shippingTime: string
  note: string
  /** What the express company reports, as sent. */
  list: unknown[]
  raw: LooseRecord
}

const mapShippingStage = (row: unknown): ShippingStage => ({
  stage: textIn(row, 'stage'),
  title: textIn(row, 'title'),
  titleZh: textIn(row, 'title_zh'),
  description: textIn(row, 'description'),
  descriptionZh: textIn(row, 'description_zh'),
  expressId: numberIn(row, 'express_id'),
  expressCode: textIn(row, 'express_code'),
  expressName: textIn(row, 'express_name'),
  expressUrl: textIn(row, 'express_url'),
  shippingCode: textIn(row, 'shipping_code'),
  shippingTime: textIn(row, 'shipping_time_text'),
  note: textIn(row, 'note'),
  list: toValueList(asRecord(row).deliver_info),
  raw: asRecord(row),
})

export interface Shipping {
  /** Those that have begun. */
  shippingStages: ShippingStage[]
  expressName: string
  shippingCode: string
}

/** An order that doesn't name its own express company is with that of the last stage. */
export function mapShipping(order: unknown): Shipping {
  const stages = toValueList(asRecord(order).shipping_stages)
    .map(mapShippingStage)
    .filter(({ shippingCode, expressName }) => shippingCode || expressName)
  const last = stages.at(-1)
  return {
    shippingStages: stages,
    expressName: textIn(order, 'express_name') || (last?.expressName ?? ''),
    shippingCode: textIn(order, 'shipping_code') || (last?.shippingCode ?? ''),
  }
}

const inLanguage = (zh: string, other: string): string => (!isKorean() && zh) || other || zh

export const stageTitle = ({ title, titleZh }: ShippingStage): string =>
  inLanguage(titleZh, title) || t('mall.orders.trackTitle')

export const stageDescription = ({ description, descriptionZh }: ShippingStage): string =>
  inLanguage(descriptionZh, description)

/** What an express company reports, in one line. Each has names of its own for time and words. */
export function trackLine(report: unknown): string {
  if (typeof report === 'string') return report
  return [
    textIn(report, 'time', 'AcceptTime', 'datetime'),
    textIn(report, 'context', 'AcceptStation', 'remark', 'status'),
  ]
    .filter(Boolean)
    .join(' ')
}
