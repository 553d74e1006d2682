import type { ApiReply } from '~/common/v1Api'
import { resolveUploadUrl } from '~/data/media'
import {
  asArray,
  asRecord,
  fields,
  firstPresent,
  numberIn,
  parseAmount,
  textIn,
  toBool,
  type LooseRecord,
} from '~/data/values'
import { requestMallApi } from '../request'
import { countIn, rowsIn } from '../rows'

/** What both the member's vouchers and those to be claimed show. */
interface VoucherFace {
  voucher_title: string
  voucher_price: number
  /** The least that the goods must cost. */
  voucher_limit: number
  /** In seconds. */
  voucher_end_date: number
  voucher_end_date_text: string
  storeName: string
  raw: LooseRecord
}

export interface Voucher extends VoucherFace {
  voucher_id: number
  voucher_code: string
  isTemplate: false
}

/** A voucher that members can claim. */
export interface VoucherTemplate extends VoucherFace {
  id: number
  templateId: number
  voucher_t_id: number
  isTemplate: true
  image: string
  canReceive: boolean
  /** Why it can't be claimed. */
  receiveMessage: string
  ownedCount: number
  remainingCount: number
}

/** Some backends send a member's voucher with the fields of its template. */
function faceOf(row: unknown): VoucherFace {
  const amount = (...names: string[]) => parseAmount(firstPresent(...fields(row, ...names)))
  return {
    voucher_title: textIn(row, 'voucher_title', 'voucher_t_title', 'title'),
    voucher_price: amount('voucher_price', 'voucher_t_price_text', 'voucher_t_price'),
    voucher_limit: amount('voucher_limit', 'voucher_t_limit_text', 'voucher_t_limit'),
    voucher_end_date: numberIn(row, 'voucher_end_date', 'voucher_t_end_date'),
    voucher_end_date_text: textIn(row, 'voucher_end_date_text', 'voucher_t_end_date_text'),
    storeName: textIn(row, 'voucher_t_storename', 'store_name'),
    raw: asRecord(row),
  }
}

const mapVoucher = (row: unknown): Voucher => ({
  ...faceOf(row),
  voucher_id: numberIn(row, 'voucher_id'),
  voucher_code: textIn(row, 'voucher_code'),
  isTemplate: false,
})

function mapVoucherTemplate(row: unknown): VoucherTemplate {
  const id = numberIn(row, 'voucher_t_id', 'id')
  return {
    ...faceOf(row),
    id,
    templateId: id,
    voucher_t_id: id,
    isTemplate: true,
    image: resolveUploadUrl(asArray(asRecord(row).voucher_t_customimg)[0]),
    canReceive: toBool(asRecord(row).can_receive),
    receiveMessage: textIn(row, 'receive_message'),
    ownedCount: numberIn(row, 'owned_count'),
    remainingCount: numberIn(row, 'remaining_count'),
  }
}

export interface VoucherPage<Row> {
  list: Row[]
  count: number
  hasmore: boolean
}

const pageOf = <Row>(reply: ApiReply, list: Row[]): VoucherPage<Row> => ({
  list,
  count: countIn(reply, ['count'], list.length),
  hasmore: toBool(reply.hasmore),
})

const fetchRows = (action: string, page: number, params: LooseRecord) =>
  requestMallApi('member_voucher', action, params, {
    post: true,
    auth: true,
    query: { curpage: page },
  })

/** The member's own. State 1: usable, 2: used, 3: expired. */
export async function fetchVouchers({ page = 1, state = 1 } = {}): Promise<VoucherPage<Voucher>> {
  const params = { curpage: page, voucher_state: state }
  const reply = await fetchRows('voucher_list', page, params)
  return pageOf(reply, rowsIn(reply.data, 'voucher_list', 'list').map(mapVoucher))
}

export async function fetchVoucherTemplates(
  query: { page?: number; keyword?: string; storeId?: number | string } = {},
): Promise<VoucherPage<VoucherTemplate>> {
  const { page = 1, keyword = '', storeId = '' } = query
  const reply = await fetchRows('template_list', page, { keyword, store_id: storeId })
  const rows = rowsIn(reply.data, 'template_list', 'list').map(mapVoucherTemplate)
  return pageOf(
    reply,
    rows.filter(({ id }) => id > 0),
  )
}

export const claimVoucher = (templateId: number) =>
  requestMallApi(
    'member_voucher',
    'voucher_freeex',
    { tid: templateId },
    { post: true, auth: true },
  )
