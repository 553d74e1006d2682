import { v1Request } from '~/common/v1Api'
import { fields, firstSet, isRecord, toNumber, whenPresent } from '~/data/values'
import { lowerTextIn } from '../entry'
import { hubData } from './reply'

/** What a comment or a like belongs to: "post", "life", "meeting" or "cafe", and its id. */
interface HubTarget {
  type: string
  id: number
}

const SOURCE = ['source_type', 'sourceType']
const IDENTITY = ['identity']
const POST_TYPE = ['post_type', 'postType']

/** The first match counts. An article can have the post type of the cafe that it stands in. */
const TARGET_TYPES: readonly (readonly [names: string[], value: string, type: string])[] = [
  [SOURCE, 'theme', 'post'],
  [SOURCE, 'life', 'life'],
  [SOURCE, 'meeting', 'meeting'],
  [SOURCE, 'cafe', 'cafe'],
  [IDENTITY, 'local_life', 'life'],
  [IDENTITY, 'community_article', 'post'],
  [IDENTITY, 'local_group', 'meeting'],
  [POST_TYPE, 'group', 'meeting'],
  [IDENTITY, 'community_cafe', 'cafe'],
  [POST_TYPE, 'cafe', 'cafe'],
]

function targetOf(item: unknown): HubTarget | undefined {
  const match = TARGET_TYPES.find(([names, value]) => lowerTextIn(item, ...names).trim() === value)
  if (!match) return undefined
  const [, , type] = match
  const ids = fields(item, 'id', 'source_id', 'sourceId', 'article_id', 'group_id', 'theme_id')
  const cafeIds = type === 'cafe' ? fields(item, 'cafe_id', 'cafeId') : []
  const id = toNumber(firstSet(...cafeIds, ...ids))
  return id ? { type, id } : undefined
}

async function withCommentCount(item: unknown): Promise<unknown> {
  const target = targetOf(item)
  if (!target || !isRecord(item)) return item
  try {
    const reply = await v1Request('neighborhood_hub', 'comment_list', {
      target_type: target.type,
      target_id: target.id,
      curpage: 1,
      limit: 1,
    })
    const sent = whenPresent(...fields(hubData(reply), 'comment_count', 'count'))
    const count = Math.max(0, toNumber(sent, NaN))
    return Number.isNaN(count) ? item : { ...item, comment_count: count, commentCount: count }
  } catch {
    return item
  }
}

/**
 * Asks for the comments of each entry: feeds may leave their number out. An entry whose request
 * fails keeps the count that it came with.
 */
export const attachCommentCounts = (items: readonly unknown[]): Promise<unknown[]> =>
  Promise.all(items.map(withCommentCount))
