import { v1Request, type ApiReply, type RequestOptions } from '~/common/v1Api'
import { getContentLanguageParam } from '~/texts/contentLanguage'
import { asRecord, toNumber, type LooseRecord } from './values'

/** A form post that acts for the member. */
export const postWithAuth = (
  controller: string,
  action: string,
  params: LooseRecord = {},
  options: RequestOptions = {},
): Promise<ApiReply> =>
  v1Request(controller, action, params, { httpMethod: 'POST', withAuth: true, ...options })

/** With the member's choice of languages, unless they want to see all. */
export function withContentLang(params: LooseRecord): LooseRecord {
  const language = getContentLanguageParam()
  return language ? { ...params, content_lang: language } : params
}

function isEmptyList({ data, pageTotal }: ApiReply, listField: string): boolean {
  const known = asRecord(data)
  const list = known[listField]
  const hasRows = Array.isArray(list) && list.length > 0
  return !hasRows && toNumber(pageTotal ?? known.page_total) === 0
}

/** A list in the member's choice of languages; in all of them where that would leave it empty. */
export async function requestWithLanguageFallback(
  controller: string,
  action: string,
  params: LooseRecord,
  options: RequestOptions,
  listField: string,
): Promise<ApiReply> {
  const filtered = withContentLang(params)
  const reply = await v1Request(controller, action, filtered, options)
  if (filtered === params || !isEmptyList(reply, listField)) return reply
  return v1Request(controller, action, params, options)
}

export interface ListPage<Row> {
  list: Row[]
  /** 0 when the backend gave none. */
  pageTotal: number
  hasmore: boolean
  /** The whole reply. */
  raw: unknown
}

/** Only a true flag announces another page: some lists send 1 on their last one. */
export const toListPage = <Row>(reply: ApiReply, list: Row[]): ListPage<Row> => ({
  list,
  pageTotal: toNumber(reply.pageTotal),
  hasmore: reply.hasmore === true,
  raw: reply.raw,
})
