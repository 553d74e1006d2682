/*
 * Reads the member's blocks and reports from the backend and releases a block there. Both lists
 * run through fetchWhole, which collects the pages one after another, while a mapper turns each
 * row into a record and the record's id tells rows apart. Nothing is stored here, so a release
 * doesn't change a list fetched earlier.
 */
import { v1Request, type ApiReply } from '~/common/v1Api'
import { mallHtmlToText } from '../html'
import { resolveUploadUrl } from '../media'
import { postWithAuth } from '../request'
import { requestMallApi } from '../shop/request'
import { rowsIn } from '../shop/rows'
import { mapServerBlockRecord, type ServerBlockRecord } from '../support'
import { numberIn, textIn, toBool, type LooseRecord } from '../values'

const member = { withAuth: true }

/**
 * Takes the place of a later page that failed: no rows and no further page, so the loop ends with
 * what it has.
 */
const nothing = { data: undefined, hasmore: false }

/** All pages of a list, up to one that brings nothing new or gets lost. Only a lost first one rejects. */
async function fetchWhole<Row>(
  fetchPage: (curpage: number) => Promise<Pick<ApiReply, 'data' | 'hasmore'>>,
  rowsOf: (data: unknown) => Row[],
  idOf: (row: Row) => number,
): Promise<Row[]> {
  // Keyed by id, so a row that moves to the next page between two requests appears once, in its
  // first place but with its latest content.
  const rows = new Map<number, Row>()
  for (let page = 1; ; page++) {
    const answer = fetchPage(page)
    const { data, hasmore } = await (page > 1 ? answer.catch(() => nothing) : answer)
    // Guards against a backend that repeats its last page: if ten rows are known and the next page
    // brings the same ten, the size stays 10 and the loop stops, whatever hasmore says. Rows
    // without a positive id are dropped and don't count as new.
    const known = rows.size
    for (const row of rowsOf(data)) if (idOf(row) > 0) rows.set(idOf(row), row)
    if (!toBool(hasmore) || rows.size === known) return [...rows.values()]
  }
}

/** The blocks that the backend knows of. */
export const fetchServerBlocks = (): Promise<ServerBlockRecord[]> =>
  fetchWhole(
    (curpage) => v1Request('member_ugc_block', 'block_list', { curpage, state: 1 }, member),
    (data) => rowsIn(data, 'block_list', 'list').map(mapServerBlockRecord),
    ({ blockId }) => blockId,
  )

/**
 * Needs the blockId of a fetched record, not the id of the blocked author.
 */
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

/**
 * Several fields share fallbacks: a row without inform_content shows its inform_subject_content as
 * both subject and content.
 */
const mapServerReport = (row: unknown): ServerReportRecord => ({
  id: numberIn(row, 'inform_id'),
  itemsId: numberIn(row, 'inform_items_id'),
  title: textIn(row, 'inform_items_name', 'inform_store_name'),
  subject: plainIn(row, 'inform_subject_content', 'inform_subject_type_name', 'inform_subject'),
  content: plainIn(row, 'inform_content', 'inform_subject_content'),
  reply: plainIn(row, 'inform_handle_message'),
  date: textIn(
    row,
    ...['inform_datetime_text', 'inform_handle_datetime_text', 'inform_handle_time_text'],
  ),
  state: numberIn(row, 'inform_state'),
  stateText: textIn(row, 'state_text'),
  targetType: textIn(row, 'inform_type', 'inform_subject_type'),
  image: resolveUploadUrl(textIn(row, 'thumb', 'inform_items_image')),
  raw: row as LooseRecord,
})

export const fetchServerReports = (): Promise<ServerReportRecord[]> =>
  fetchWhole(
    (curpage) =>
      requestMallApi('member_inform', 'inform_list', { curpage, state: '' }, { auth: true }),
    (data) => rowsIn(data, 'inform_list', 'list').map(mapServerReport),
    ({ id }) => id,
  )
