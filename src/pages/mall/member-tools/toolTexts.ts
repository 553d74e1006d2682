/*
 * Writes money, points and counts for the member tools from whatever the backend sends: numbers,
 * plain text or text with currency signs and commas. The money functions share `amountIn`, and the
 * signed ones put only the plus in front themselves, as a minus comes with the number.
 */
import { formatMoney, parseAmountText, toCents } from '~/common/amount'
import { isKorean } from '~/texts/locale'
import { t, type TextParams } from '~/texts/translate'

export const text = (name: string, params?: TextParams): string =>
  t(`mall.memberTools.${name}`, params)

/** The number in a text such as "¥ 1,280.00"; 0 when there is none. */
const amountIn = (value: unknown): number => parseAmountText(String(value).replace(/[^\d.-]/g, ''))

export const moneyText = (value: unknown): string => `¥ ${formatMoney(amountIn(value))}`

export function signedMoney(value: unknown): string {
  // "30" becomes "+¥ 30.00", "-12.5" becomes "¥ -12.50", and zero has no sign.
  const amount = amountIn(value)
  return `${amount > 0 ? '+' : ''}${moneyText(amount)}`
}

/** An account's balance as the shop writes it; nothing before it has answered. */
export function balanceText(sent: string | undefined): string | undefined {
  if (sent === '') return isKorean() ? '0원' : '¥ 0.00'
  // Only plain figures are rewritten: "1,280.5" becomes "¥ 1280.50". Text with anything else in
  // it, such as "¥ 3.00", stays as sent.
  return sent && /^[\d.,]+$/.test(sent) ? moneyText(sent) : sent
}

export function formatPointNumber(value: unknown): string {
  // Commas go first, or "1,000.00" would be read as 1. Text without a number counts as 0.
  const [found = ''] = /-?\d+(\.\d+)?/.exec(String(value).replaceAll(',', '')) ?? []
  return String(toCents(Number(found)))
}

export function formatPointAmount(value: unknown): string {
  const points = formatPointNumber(value)
  return `${Number(points) > 0 ? '+' : ''}${points}${text('pointsUnit')}`
}

/**
 * NaN and negative counts show as 0, and 120 as "99+".
 */
export const formatTabCount = (count: number): string =>
  count > 99 ? '99+' : String(Math.max(0, count || 0))
