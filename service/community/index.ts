import type { Actions } from '../wire'
import { feedActions } from './feed'
import { groupActions } from './groups'
import { ownEntryActions } from './own'
import { reactionActions } from './reactions'
import { videoActions } from './videos'

export const communityActions: Actions = {
  ...feedActions,
  ...groupActions,
  ...ownEntryActions,
  ...reactionActions,
  ...videoActions,
}
