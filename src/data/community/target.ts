import type { CommunityTarget } from '~/config/signals'
import { fields, firstSet, firstText, toNumber } from '../values'

/** By identity, source or post type. */
const TARGET_TYPES: Readonly<Record<string, string>> = {
  community_article: 'post',
  theme: 'post',
  local_life: 'life',
  life: 'life',
  local_group: 'meeting',
  meeting: 'meeting',
  group: 'meeting',
  community_cafe: 'cafe',
  cafe: 'cafe',
}

/**
 * What the comments and likes of an entry belong to; businesses have none. An article can have the
 * post type of the cafe that it stands in, so that one counts last.
 */
export function targetOf(entry: unknown): CommunityTarget | undefined {
  const names = ['identity', 'source_type', 'sourceType', 'post_type', 'postType']
  const targetType = TARGET_TYPES[firstText(...fields(entry, ...names)).toLowerCase()]
  if (!targetType) return undefined
  const ids = ['id', 'source_id', 'sourceId', 'article_id', 'group_id', 'theme_id']
  const cafeIds = targetType === 'cafe' ? ['cafe_id', 'cafeId'] : []
  const targetId = toNumber(firstSet(...fields(entry, ...cafeIds, ...ids)))
  return targetId > 0 ? { targetType, targetId } : undefined
}

/** The same for the same target. */
export const targetKey = ({ targetType, targetId }: CommunityTarget): string =>
  `${targetType}:${targetId}`
