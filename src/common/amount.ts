/** A number as it was typed, "85,000" or "８５，０００", as the plain "85000". */
export const plainDigits = (value: unknown): string =>
  String(value ?? '')
    .normalize('NFKC')
    .replaceAll(',', '')

/** The number in an amount as it is written, "1,280.00"; 0 when there is none. */
export function parseAmountText(value: unknown): number {
  const number = Number(plainDigits(value))
  return Number.isFinite(number) ? number : 0
}

/** Halves of a cent go up. Sums of prices drift in their last digits, and 1.115 is stored as a little less. */
export const toCents = (amount: number): number =>
  Math.round(Number((amount * 100).toPrecision(15))) / 100

/** 1500 as "1,500", with three decimals at most. The browser's own way costs a start 4 ms. */
export function groupDigits(number: number): string {
  const [whole = '', ...decimals] = String(Math.round(number * 1000) / 1000).split('.')
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...decimals].join('.')
}

export interface WanAmountOptions {
  wanUnit?: string
  /** "¥" stands before the number, any other behind it. */
  currency?: string
}

function wanAmount(
  value: unknown,
  { wanUnit = '万', currency = '元' }: WanAmountOptions,
  writeWan: (wan: number) => string,
): string {
  const amount = parseAmountText(value)
  if (amount >= 10_000) return writeWan(amount / 10_000) + wanUnit
  const number = groupDigits(amount)
  return currency === '¥' ? currency + number : number + currency
}

/**
 * For cards, where an amount is compared. From ten thousand on in units of that, and without a
 * currency: "2.5万". Below: "9,500元".
 */
export const formatWanAmount = (value: unknown, options: WanAmountOptions = {}): string =>
  wanAmount(value, options, (wan) => wan.toFixed(1))

/** For what is paid, and a thing's own price: nothing is rounded away, 12,680 is "1.268万". */
export const formatExactAmount = (value: unknown, options: WanAmountOptions = {}): string =>
  wanAmount(value, options, (wan) => wan.toFixed(6).replace(/(\.\d+?)0+$/, '$1'))

/** With both decimals, as bills have it: "88.00". */
export const formatMoney = (value: unknown): string => toCents(parseAmountText(value)).toFixed(2)

/** An amount of the shop: "¥ 88.00", and from ten thousand on "1.268万". */
export function mallAmountText(value: unknown): string {
  const amount = toCents(Math.max(0, parseAmountText(value)))
  return amount >= 10_000 ? formatExactAmount(amount) : `¥ ${formatMoney(amount)}`
}

/** Flats are measured in square metres by the backend and in pyeong by Korean speakers. */
export const toPyeong = (squareMetres: number): number =>
  squareMetres > 0 ? Math.round((squareMetres / 3.3058) * 10) / 10 : 0
