import { toCents } from '~/common/amount'
import { fields, firstPresent, firstText, parseAmount, recordIn } from '~/data/values'

const snake = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)
/** The backend writes its fields in two ways. */
const bothWays = (...names: string[]) => names.flatMap((name) => [snake(name), name])

const PAY_SN = bothWays('paySn', 'payNo', 'paymentSn')
const DUE = bothWays('apiPayAmount', 'realPayAmount', 'payAmount')

export interface PlacedOrder {
  /** Empty when the backend gave none. */
  paySn: string
  /** What is left to pay online, in yuan. */
  due: number
}

/** What the reply to a new order says of its payment. `expected` holds where it tells no amount. */
export function readPlacedOrder(data: unknown, expected: number): PlacedOrder {
  const info = recordIn(data, ...bothWays('payInfo', 'paymentInfo'))
  const amount = (ofData: string[], ofInfo: string[]) =>
    parseAmount(firstPresent(...fields(data, ...ofData), ...fields(info, ...ofInfo)), NaN)
  const part = (name: string) =>
    Math.max(0, amount(bothWays(`${name}Total`, name), bothWays(name)) || 0)

  const told = amount(DUE, DUE)
  const whole = amount(bothWays('orderAmountTotal', 'orderAmount'), bothWays('orderAmount'))
  const left = whole - part('pdAmount') - part('rcbAmount')
  const due = [told, left, expected].find((each) => !Number.isNaN(each)) ?? 0
  return {
    paySn: firstText(...fields(data, ...PAY_SN), ...fields(info, ...bothWays('paySn'))),
    due: Math.max(0, toCents(due)),
  }
}
