import { v1Request } from '~/common/v1Api'
import { fields, isRecord, toNumber, whenPresent } from '~/data/values'
import { targetOf } from '../target'
import { hubData } from './reply'

async function withCommentCount<Item>(item: Item): Promise<Item> {
  const target = targetOf(item)
  if (!target || !isRecord(item)) return item
  try {
    const reply = await v1Request('neighborhood_hub', 'comment_list', {
      target_type: target.targetType,
      target_id: target.targetId,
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
export const attachCommentCounts = <Item>(items: readonly Item[]): Promise<Item[]> =>
  Promise.all(items.map(withCommentCount))
