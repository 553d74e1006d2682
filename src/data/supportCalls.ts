/*
 * Fetches customer service questions and help articles and hands them on as typed records. Each
 * list call takes the rows out of the reply, maps them and then drops those that cannot be used.
 * Calls about the member's questions are sent with the member's login, the help articles without
 * asking for it.
 */
import { v1Request } from '~/common/v1Api'
import { postWithAuth } from './request'
import { keyedRowsIn } from './shop/rows'
import {
  mapHelpArticle,
  mapHelpArticleClass,
  mapSupportConsult,
  mapSupportConsultType,
  type HelpArticle,
  type HelpArticleClass,
  type SupportConsult,
  type SupportConsultType,
} from './support'

const member = { withAuth: true }

/** What questions can be about. */
export async function fetchConsultTypes(): Promise<SupportConsultType[]> {
  const { data } = await v1Request('member_mallconsult', 'type_list', {}, member)
  // A type without a positive id or a name is dropped, since it could be neither sent back nor
  // shown.
  return keyedRowsIn(data, 'type_list', 'list')
    .map(mapSupportConsultType)
    .filter(({ id, name }) => id > 0 && name)
}

/** The member's newest questions with their answers. */
export async function fetchConsults(): Promise<SupportConsult[]> {
  // Asks for the first page only; older questions are not fetched.
  const { data } = await v1Request('member_mallconsult', 'consult_list', { curpage: 1 }, member)
  return keyedRowsIn(data, 'consult_list', 'list')
    .map(mapSupportConsult)
    .filter(({ id }) => id > 0)
}

export const askSupport = (typeId: number, content: string) =>
  postWithAuth('member_mallconsult', 'add', { type_id: typeId, consult_content: content })

export async function fetchHelpTopics(): Promise<HelpArticleClass[]> {
  const { data } = await v1Request('article', 'index')
  return keyedRowsIn(data, 'list')
    .map(mapHelpArticleClass)
    .filter(({ id, name }) => id > 0 && name)
}

export async function fetchHelpArticles(topicId: number): Promise<HelpArticle[]> {
  const { data } = await v1Request('article', 'article', { cid: topicId, p: 1 })
  return keyedRowsIn(data, 'list')
    .map(mapHelpArticle)
    .filter(({ id, title }) => id > 0 && title)
}

export async function fetchHelpArticle(id: number): Promise<HelpArticle> {
  const { data } = await v1Request('article', 'show', { article_id: id })
  // Nothing is filtered here, so a reply without an article gives a record with id 0, which the
  // caller has to check.
  return mapHelpArticle(data)
}
