import { getApiKey } from '~/common/memberSession'
import type { CommunityLike, CommunityTarget } from '~/config/signals'
import { ownRecord } from '../ownStore'
import { asRecord, numberIn } from '../values'
import { targetKey } from './target'

export interface LikeState {
  liked: boolean
  likeCount: number
}

/** What this member has liked and taken back, by target: most replies know nothing of it. */
const kept = ownRecord('COMMUNITY_LIKE_STATE_MAP')

export function rememberLike({ liked, likeCount, ...target }: CommunityLike) {
  const state = { liked, likeCount: Math.max(0, likeCount), updatedAt: Date.now() }
  kept.write({ ...kept.read(), [targetKey(target)]: state })
}

/**
 * Call it before a request; what it answers lays the member's own taps over the reply. A count holds
 * until a later reply, a heart until a later one that was asked with the member's key.
 */
export function likesAsked(asMember = getApiKey() !== '') {
  const askedAt = Date.now()
  return (target: CommunityTarget | undefined, told: LikeState): LikeState => {
    if (!target) return told
    const state = asRecord(kept.read()[targetKey(target)])
    const liked = state.liked === true
    const updatedAt = numberIn(state, 'updatedAt')
    // A time still to come is that of a phone whose clock ran fast: it says nothing.
    const isLater = askedAt >= updatedAt || updatedAt > Date.now()
    if (isLater && asMember && told.liked !== liked) rememberLike({ ...target, ...told })
    return {
      liked: isLater && asMember ? told.liked : liked,
      likeCount: isLater ? told.likeCount : numberIn(state, 'likeCount'),
    }
  }
}
