/*
 * Lists, adds, edits and deletes the consults of an item, and maps backend rows to GoodsConsult.
 * Listing passes the member's key as a parameter, while the writes are posts that ask for
 * authorisation. Edit and delete share one helper that reads the new count from the reply. Adding
 * returns the reply unmapped, so a caller that wants the new row as a GoodsConsult can fetch the
 * list again.
 */
import { dayText, toTimestampMs } from '~/common/dates'
import { getApiKey } from '~/common/memberSession'
import type { ApiReply } from '~/common/v1Api'
import { mallHtmlToText } from '~/data/html'
import {
  asRecord,
  fields,
  firstPresent,
  firstSet,
  isRecord,
  numberIn,
  numberOrDefault,
  toBool,
  type LooseRecord,
} from '~/data/values'
import { requestMallApi } from '../request'
import { rowsIn } from '../rows'
import { writerName } from './reviews'

/** A member's question or remark under an item, with the seller's answer. */
export interface GoodsConsult {
  id: number
  memberId: number
  user: string
  content: string
  reply: string
  date: string
  canEdit: boolean
  canDelete: boolean
  viewerIsOwner: boolean
  raw: LooseRecord
}

/**
 * These names also close the lookups for both rights below, so an owner may edit and delete unless
 * the row sets a flag for that right.
 */
const OWNER = ['viewer_is_owner', 'viewerIsOwner', 'is_owner', 'isOwner']
const CAN_EDIT = ['can_edit', 'canEdit', 'viewer_can_edit', 'viewerCanEdit']
const CAN_DELETE = ['can_delete', 'canDelete', 'viewer_can_delete', 'viewerCanDelete']

/**
 * The first flag that is set decides, even when it says no. With can_edit '0' and is_owner 1,
 * canEdit is false, canDelete falls through to the owner flag and is true, and so is
 * viewerIsOwner. Either right on its own also makes the viewer the owner.
 */
export function mapGoodsConsult(row: unknown): GoodsConsult {
  const consult = asRecord(row)
  const flag = (...names: string[]) => toBool(firstSet(...fields(consult, ...names)))
  const canEdit = flag(...CAN_EDIT, ...OWNER)
  const canDelete = flag(...CAN_DELETE, ...OWNER)
  return {
    id: numberIn(consult, 'consult_id'),
    memberId: numberIn(consult, 'member_id'),
    user: writerName(consult.member_name),
    content: mallHtmlToText(consult.consult_content),
    reply: mallHtmlToText(consult.consult_reply),
    date: dayText(toTimestampMs(consult.consult_addtime)),
    canEdit,
    canDelete,
    viewerIsOwner: flag(...OWNER) || canEdit || canDelete,
    raw: consult,
  }
}

export async function fetchGoodsConsults(
  itemsId: number | string,
): Promise<{ list: GoodsConsult[]; count: number }> {
  // With the key the backend knows which are the member's own.
  const params = { items_id: itemsId, key: getApiKey() }
  const reply = await requestMallApi('items', 'items_consult', params)
  const list = rowsIn(reply.data, 'consult_list', 'list', 'items_consult_list').map(mapGoodsConsult)
  // Totals in the data go before those beside it in the raw reply. Without a usable one, the
  // number of rows received stands in.
  const count = firstPresent(
    ...fields(reply.data, 'count', 'total', 'consult_count', 'page_total'),
    ...fields(reply.raw, 'count', 'total', 'page_total'),
  )
  return { list, count: numberOrDefault(count, list.length) }
}

export interface NewConsult {
  itemsId: number | string
  content: string
  consultTypeId?: number
  isAnonymous?: boolean
  nickname?: string
}

/**
 * The text goes out under three names and the anonymity flag under two, so a change to either has
 * to reach all of them. An omitted isAnonymous is sent as 0.
 */
export function addGoodsConsult(consult: NewConsult): Promise<ApiReply> {
  const { itemsId, content, consultTypeId = 0, isAnonymous, nickname = '' } = consult
  const anonymous = Number(Boolean(isAnonymous))
  return requestMallApi(
    'items',
    'items_consult_add',
    {
      items_id: itemsId,
      content,
      items_content: content,
      consult_content: content,
      consult_type_id: consultTypeId,
      isanonymous: anonymous,
      is_anonymous: anonymous,
      member_name: nickname,
    },
    { post: true, auth: true },
  )
}

/** Which consult of which item. */
export interface ConsultIds {
  itemsId: number | string
  consultId: number | string
}

async function changeConsult(action: string, { itemsId, consultId }: ConsultIds, content?: string) {
  const ids = { items_id: itemsId || 0, consult_id: consultId || 0 }
  // Compared with undefined, not for being empty: a delete sends no text fields at all, whereas an
  // edit to an empty text still sends them.
  const texts = content === undefined ? {} : { content, consult_content: content }
  const options = { post: true, auth: true }
  const { data, raw } = await requestMallApi('items', action, { ...ids, ...texts }, options)
  const count = firstPresent(...fields(data, 'consult_count', 'comment_count', 'count'))
  return { data: asRecord(data), count: numberOrDefault(count), raw }
}

/** `consult` is null when the backend doesn't send it back; `count` is 0 when it sends none. */
export async function editGoodsConsult({
  content,
  ...ids
}: ConsultIds & { content: string }): Promise<{
  consult: GoodsConsult | null
  count: number
  raw: LooseRecord
}> {
  const { data, count, raw } = await changeConsult('items_consult_edit', ids, content)
  // Checked before mapping, because the mapper turns even null into a consult, with id 0, and
  // callers could not tell that from a real one.
  const consult = isRecord(data.consult) ? mapGoodsConsult(data.consult) : null
  return { consult, count, raw }
}

export async function deleteGoodsConsult(
  ids: ConsultIds,
): Promise<{ consultId: number; count: number; raw: LooseRecord }> {
  const { data, count, raw } = await changeConsult('items_consult_delete', ids)
  // Falls back to the id that was asked for, and turns it into a number if the caller passed a
  // text.
  const consultId = numberOrDefault(firstPresent(data.consult_id, ids.consultId))
  return { consultId, count, raw }
}
