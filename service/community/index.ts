/*
 * Merges the action tables of the community's modules into one, keyed by action path. Were two
 * tables to share a path, the later spread would win.
 */
import type { Actions } from '../wire'
import { detailActions } from './details'
import { feedActions } from './feed'
import { groupActions } from './groups'
import { joiningActions } from './joining'
import { ownEntryActions } from './own'
import { publishActions } from './publish'
import { reactionActions } from './reactions'
import { videoActions } from './videos'

export const communityActions: Actions = {
  ...detailActions,
  ...feedActions,
  ...groupActions,
  ...joiningActions,
  ...ownEntryActions,
  ...publishActions,
  ...reactionActions,
  ...videoActions,
}
