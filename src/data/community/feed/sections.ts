import { v1Request } from '~/common/v1Api'
import { toListPage, withContentLang, type ListPage } from '~/data/request'
import { asArray, asRecord, numberIn, textIn } from '~/data/values'
import { attachCommentCounts } from './commentCounts'
import { mapFeedItem, type NeighborhoodFeedItem } from './item'

export interface SectionQuery {
  page?: number
  limit?: number
  classId?: number | string
  /** Of the cafes: "community" or "featured". */
  category?: string
  keyword?: string
  /** The Chinese name of a city or district. */
  regionText?: string
  /** "hot", or nothing for the newest first. */
  sort?: string
  /** Every count is a request of its own: a list that shows none does without. */
  withoutCounts?: boolean
}

export interface SectionPage extends ListPage<NeighborhoodFeedItem> {
  section: string
  classList: { id: number; name: string }[]
  categoryList: { code: string; name: string; count: number }[]
}

/** A page of "latest", "life", "business", "meeting" or "cafe". */
export async function fetchNeighborhoodSection(
  section = 'life',
  query: SectionQuery = {},
): Promise<SectionPage> {
  const reply = await v1Request(
    'neighborhood_hub',
    'section_feed',
    withContentLang({
      section: section || 'life',
      curpage: query.page || 1,
      limit: query.limit || 10,
      class_id: query.classId || '',
      category: query.category || '',
      keyword: query.keyword || '',
      region_text: query.regionText || '',
      sort: query.sort || '',
    }),
  )
  const data = asRecord(reply.data)
  const rows = asArray(data.lists)
  const items = query.withoutCounts ? rows : await attachCommentCounts(rows)
  return {
    ...toListPage(
      reply,
      items.map((item) => mapFeedItem(item, section)),
    ),
    section: textIn(data, 'section') || section || 'life',
    classList: asArray(data.class_list).map((row) => ({
      id: numberIn(row, 'class_id'),
      name: textIn(row, 'class_name'),
    })),
    categoryList: asArray(data.category_list).map((row) => ({
      code: textIn(row, 'code'),
      name: textIn(row, 'name'),
      count: numberIn(row, 'count'),
    })),
  }
}
