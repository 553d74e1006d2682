import { isInvalidResponseError } from '~/common/v1Api'
import {
  asRecord,
  fields,
  firstPresent,
  numberOrDefault,
  textIn,
  textOf,
  toBool,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { requestMallApi } from '../request'

/** Money that came into the member's account or left it. */
export interface FundLogEntry {
  lg_id: string
  lg_type_text: string
  lg_desc: string
  lg_add_time_text: string
  lg_add_time: number
  /** As sent: "-1,280.00". */
  lg_av_amount: string
  raw: LooseRecord
}

/** The entries of one day. */
export interface FundLogGroup {
  date: string
  list: FundLogEntry[]
  raw: LooseRecord
}

/** The logs name the same things differently: the balance, recharges ("pdr") and withdrawals ("pdc"). */
function mapFundLogEntry(entry: unknown): FundLogEntry {
  const text = (...names: string[]) => textOf(firstPresent(...fields(entry, ...names)))
  return {
    lg_id: text('lg_id', 'pdr_id', 'pdc_id', 'id'),
    lg_type_text: text(
      ...['lg_type_text', 'type_text', 'pdr_payment_state_text', 'pdc_payment_state_text'],
      ...['lg_desc', 'description'],
    ),
    lg_desc: text('lg_desc', 'description'),
    lg_add_time_text: text(
      ...['lg_add_time_text', 'add_time_text', 'pdr_add_time_text', 'pdc_add_time_text'],
    ),
    lg_add_time: numberOrDefault(text('lg_add_time', 'add_time', 'pdr_add_time', 'pdc_add_time')),
    lg_av_amount: text('lg_av_amount', 'available_amount', 'pdr_amount', 'pdc_amount'),
    raw: asRecord(entry),
  }
}

export type FundLog = 'predepositlog' | 'pdrechargelist' | 'rcblog' | 'pdcashlist'

export interface FundLogPage {
  groups: FundLogGroup[]
  hasmore: boolean
}

/** The balance, recharges, the recharge card or withdrawals. */
export async function fetchFundLog(log: FundLog, page = 1): Promise<FundLogPage> {
  const reply = await requestMallApi('member_fund', log, { curpage: page }, { auth: true })
  const groups = toValueList(reply.data).map((group) => ({
    date: textIn(group, 'date'),
    list: toValueList(asRecord(group).list).map(mapFundLogEntry),
    raw: asRecord(group),
  }))
  return { groups, hasmore: toBool(reply.hasmore) }
}

/** Several logs as one: the newest day first, and in it the newest entry. */
export function mergeFundLogGroups(logs: readonly (readonly FundLogGroup[])[]): FundLogGroup[] {
  const days = new Map<string, FundLogGroup>()
  for (const group of logs.flat()) {
    if (!group.date) continue
    const known = days.get(group.date)
    days.set(group.date, known ? { ...known, list: [...known.list, ...group.list] } : group)
  }
  return [...days.values()]
    .sort((one, other) => other.date.localeCompare(one.date))
    .map((group) => ({
      ...group,
      list: [...group.list].sort((one, other) => other.lg_add_time - one.lg_add_time),
    }))
}

/** Some backends answer an empty log with no readable reply. */
export function emptyFundLogOnParseError(error: unknown): FundLogPage {
  if (isInvalidResponseError(error)) return { groups: [], hasmore: false }
  throw error
}

/** What a member can pay with, as sent: texts such as "1,280.00"; empty where the shop says nothing. */
export interface Assets {
  balance: string
  cardBalance: string
  points: string
  vouchers: string
}

export async function fetchAssets(): Promise<Assets> {
  const fields = 'predepoit,available_rc_balance,point,voucher'
  const { data } = await requestMallApi('member_index', 'my_asset', { fields }, { auth: true })
  // Nothing left is an answer, too: 0.
  const { predepoit, available_rc_balance, point, voucher } = asRecord(data)
  return {
    balance: textOf(predepoit),
    cardBalance: textOf(available_rc_balance),
    points: textOf(point),
    vouchers: textOf(voucher),
  }
}

export const redeemCard = (number: string) =>
  requestMallApi('member_fund', 'rechargecard_add', { rc_sn: number }, { post: true, auth: true })
