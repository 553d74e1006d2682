import { formatMoney } from '~/common/amount'
import { t } from '~/texts/translate'

/** What was looked at keeps its price as its page showed it: a number, or a text of any kind. */
export function priceText(price: number | string | undefined): string {
  if (price === undefined || price === '') return ''
  const number = Number(price)
  if (!Number.isFinite(number)) return String(price)
  if (number <= 0) return t('mine.history.priceFree')
  return `¥${Number.isInteger(number) ? number : formatMoney(number)}`
}
