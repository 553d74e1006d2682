import { findKind } from '~/config/kinds'
import { numberIn, textIn } from '~/data/values'
import type { RouteQuery } from '~/platform/router'

export interface GroupAddress {
  /** Older addresses name a video by its id alone. */
  mode: 'meeting' | 'cafe' | 'video'
  id: number
  /** Of a meeting, the cafe that it belongs to. */
  cafeId: number
}

/** The identity decides; the post type counts only where there is none. */
export function readGroupAddress(query: RouteQuery): GroupAddress {
  const id = numberIn(query, 'id')
  const cafeId = numberIn(query, 'cafeId', 'cafe_id')
  const kind = findKind(textIn(query, 'identity', 'postType'))
  if (kind === 'meeting') return { mode: 'meeting', id, cafeId }
  if (kind === 'cafe' || cafeId) return { mode: 'cafe', id: cafeId || id, cafeId: cafeId || id }
  return { mode: 'video', id, cafeId: 0 }
}
