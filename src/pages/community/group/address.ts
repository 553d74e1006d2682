import { findKind } from '~/config/kinds'
import { numberIn, textIn } from '~/data/values'
import type { RouteQuery } from '~/platform/router'

export interface GroupAddress {
  /** An address with nothing but an id means a video, as in older links. */
  mode: 'meeting' | 'cafe' | 'video'
  id: number
  /** For a meeting, the cafe that it belongs to. */
  cafeId: number
}

/** Where the address names both an identity and a post type, the identity counts. */
export function readGroupAddress(query: RouteQuery): GroupAddress {
  const id = numberIn(query, 'id')
  const cafeId = numberIn(query, 'cafeId', 'cafe_id')
  const kind = findKind(textIn(query, 'identity', 'postType'))
  if (kind === 'meeting') return { mode: 'meeting', id, cafeId }
  if (kind === 'cafe' || cafeId) return { mode: 'cafe', id: cafeId || id, cafeId: cafeId || id }
  return { mode: 'video', id, cafeId: 0 }
}
