import { notes } from '~/config/signals'
import { readStoredText, removeStored, writeStored } from '~/platform/store'
import { readCurrentUser } from './member'

/*
 * Whose phone this is, also after a login that has merely ended: then the same member finds again
 * what they were about to do, and nobody else does.
 */

/** The uid of whoever was logged in last. A logout removes it, in every window. */
export const LAST_MEMBER = 'LAST_MEMBER_UID'

/** What one page left for another of the same member. */
export const ownNotes = [notes.communityLike, notes.tradePlaceChosen, notes.videoRecorded].map(
  ({ name }) => name,
)
/** These wait for the same member's next login. */
const waitingNotes = [
  notes.itemSearch,
  notes.addressChosen,
  notes.checkoutDraft,
  notes.paymentWaiting,
].map(({ name }) => name)

/** What the phone's pushes were last bound to. It names no member: the next one would get none for a day. */
export const PUSH_BINDING = 'QUILMAR_PUSH_CID_SYNC'
export const MESSAGE_SETTINGS = 'QUILMAR_MESSAGE_SETTINGS'
export const FEED_INTERESTS = 'HOME_FEED_INTERESTS_V1'
/** Where a guest's places and words lie until the first member takes them over. */
export const RECENT_PLACES = [
  'QM_HOME_LOCATION_HISTORY_V1',
  'QM_USED_TRADE_LOCATION_HISTORY_V1',
] as const
export const RECENT_WORDS = ['HOME_RECENT_SEARCH', 'MALL_RECENT_SEARCH'] as const
/** What was looked at while nobody was logged in. */
export const GUEST_VISITS = 'quilmar_visit_history_guest'
/** Under which name the personal centre has stored what it last showed. */
export const MINE_SHOWN = 'MINE_PAGE_CACHE_NAME'

function forgetNotes() {
  removeStored(...ownNotes, ...waitingNotes, PUSH_BINDING, MESSAGE_SETTINGS, FEED_INTERESTS)
  removeStored(...RECENT_PLACES, ...RECENT_WORDS, GUEST_VISITS)
  removeStored(readStoredText(MINE_SHOWN), MINE_SHOWN)
}

export function forgetLastMember() {
  forgetNotes()
  removeStored(LAST_MEMBER)
}

/** Somebody is logged in. What a guest has left is theirs, what another member has left is not. */
export function greetMember() {
  const uid = readCurrentUser()?.uid
  if (!uid) return
  const last = readStoredText(LAST_MEMBER)
  if (last && last !== uid) forgetNotes()
  writeStored(LAST_MEMBER, uid)
}

/** Nobody on a guest's phone, or after a logout. */
export const lastMember = () => readStoredText(LAST_MEMBER)

/** Answers whether the phone still belongs to the member who uses it now. */
export function followLastMember(): () => boolean {
  const last = readStoredText(LAST_MEMBER)
  return () => !last || readStoredText(LAST_MEMBER) === last
}
