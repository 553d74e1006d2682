/** The number in an amount as it is written, "1,280.00"; 0 when there is none. */
export function parseAmountText(value: unknown): number {
  const number = Number(String(value ?? '').replaceAll(',', ''))
  return Number.isFinite(number) ? number : 0
}

const grouping = new Intl.NumberFormat('en-US')

/** 1500 as "1,500". */
export const groupDigits = (number: number): string => grouping.format(number)

export interface WanAmountOptions {
  wanUnit?: string
  /** "¥" stands before the number, any other behind it. */
  currency?: string
}

/** From ten thousand on in units of that, and without a currency: "2.5万". Below: "9,500元". */
export function formatWanAmount(value: unknown, options: WanAmountOptions = {}): string {
  const { wanUnit = '万', currency = '元' } = options
  const amount = parseAmountText(value)
  if (amount >= 10_000) return (amount / 10_000).toFixed(1) + wanUnit
  const number = groupDigits(amount)
  return currency === '¥' ? currency + number : number + currency
}

/** Flats are measured in square metres by the backend and in pyeong by Korean speakers. */
export const toPyeong = (squareMetres: number): number =>
  squareMetres > 0 ? Math.round((squareMetres / 3.3058) * 10) / 10 : 0
