/*
 * Fetches one page of the questions that the member has put to sellers and turns each row into a
 * record ready to show. Markup is reduced to plain text, the title is picked for the language, and
 * the date falls back to the timestamp when the backend sends no text for it.
 */
import { dayText, toTimestampMs } from '~/common/dates'
import { pickLocalizedText } from '~/data/bilingual'
import { mallHtmlToText } from '~/data/html'
import { resolveUploadUrl } from '~/data/media'
import { asRecord, numberIn, textIn, toBool, type LooseRecord } from '~/data/values'
import { requestMallApi } from '../request'
import { countIn, rowsIn } from '../rows'

/** A question of the member's own to a seller. */
export interface MyConsultItem {
  id: number
  itemsId: number
  title: string
  storeName: string
  image: string
  content: string
  reply: string
  date: string
  replied: boolean
  raw: LooseRecord
}

function mapMyConsult(row: unknown): MyConsultItem {
  const { items_name, consult_content, consult_reply, consult_addtime } = asRecord(row)
  // Worked out before the record because replied depends on it: a reply whose markup leaves no
  // text counts as unanswered.
  const reply = mallHtmlToText(consult_reply)
  return {
    id: numberIn(row, 'consult_id'),
    itemsId: numberIn(row, 'items_id'),
    title: pickLocalizedText(items_name),
    storeName: textIn(row, 'store_name'),
    image: resolveUploadUrl(textIn(row, 'items_image_url', 'items_image')),
    content: mallHtmlToText(consult_content),
    reply,
    date: textIn(row, 'consult_addtime_text') || dayText(toTimestampMs(consult_addtime)),
    replied: reply !== '',
    raw: asRecord(row),
  }
}

export async function fetchMyConsults({ page = 1, type = '' } = {}): Promise<{
  list: MyConsultItem[]
  count: number
  hasmore: boolean
}> {
  const params = { curpage: page, type }
  const reply = await requestMallApi('member_consult', 'consult_list', params, { auth: true })
  // The length of this list is also the fallback for count, so without a total from the backend
  // count covers this page alone.
  const list = rowsIn(reply.data, 'consult_list', 'list').map(mapMyConsult)
  return {
    list,
    count: countIn(reply, ['count'], list.length),
    hasmore: toBool(reply.hasmore),
  }
}
