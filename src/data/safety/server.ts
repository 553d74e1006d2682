import { v1Request } from '~/common/v1Api'
import { mallHtmlToText } from '../html'
import { resolveUploadUrl } from '../media'
import { postWithAuth } from '../request'
import { requestMallApi } from '../shop/request'
import { rowsIn } from '../shop/rows'
import { mapServerBlockRecord, type ServerBlockRecord } from '../support'
import { numberIn, textIn, type LooseRecord } from '../values'

const member = { withAuth: true }

/** The blocks that the backend knows of. */
export async function fetchServerBlocks(): Promise<ServerBlockRecord[]> {
  const params = { curpage: 1, state: 1 }
  const { data } = await v1Request('member_ugc_block', 'block_list', params, member)
  return rowsIn(data, 'block_list', 'list')
    .map(mapServerBlockRecord)
    .filter(({ blockId }) => blockId > 0)
}

export const releaseBlock = (blockId: number) =>
  postWithAuth('member_ugc_block', 'block_release', { block_id: blockId })

/** A report as the moderators keep it. */
export interface ServerReportRecord {
  id: number
  itemsId: number
  title: string
  subject: string
  content: string
  reply: string
  date: string
  /** 1 waits, 2 is done, 3 was taken back. */
  state: number
  stateText: string
  targetType: string
  image: string
  raw: LooseRecord
}

const plainIn = (row: unknown, ...names: string[]) => mallHtmlToText(textIn(row, ...names))

const mapServerReport = (row: unknown): ServerReportRecord => ({
  id: numberIn(row, 'inform_id'),
  itemsId: numberIn(row, 'inform_items_id'),
  title: textIn(row, 'inform_items_name', 'inform_store_name'),
  subject: plainIn(row, 'inform_subject_content', 'inform_subject_type_name', 'inform_subject'),
  content: plainIn(row, 'inform_content', 'inform_subject_content'),
  reply: plainIn(row, 'inform_handle_message'),
  date: textIn(row, 'inform_datetime_text', 'inform_handle_datetime_text'),
  state: numberIn(row, 'inform_state'),
  stateText: textIn(row, 'state_text'),
  targetType: textIn(row, 'inform_type', 'inform_subject_type'),
  image: resolveUploadUrl(textIn(row, 'thumb', 'inform_items_image')),
  raw: row as LooseRecord,
})

export async function fetchServerReports(): Promise<ServerReportRecord[]> {
  const params = { curpage: 1, state: '' }
  const { data } = await requestMallApi('member_inform', 'inform_list', params, { auth: true })
  return rowsIn(data, 'inform_list', 'list')
    .map(mapServerReport)
    .filter(({ id }) => id > 0)
}
