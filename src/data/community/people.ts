import { resolveAvatar } from '../media'
import { displayNameOrDefault, initialOfName, pickUniUid, withoutPhoneName } from '../names'
import { textIn } from '../values'

/** The member's user at the chat service, under our name and under the backend's. */
export interface ChatUser {
  uniUid: string
  uni_uid: string
}

export function mapChatUser(row: unknown): ChatUser {
  const uid = pickUniUid(row)
  return { uniUid: uid, uni_uid: uid }
}

/** A member as others in the community see them: never by their phone number. */
export interface CommunityPerson extends ChatUser {
  name: string
  avatar: string
  hasAvatar: boolean
  /** Stands in place of a missing avatar. */
  avatarInitial: string
}

export function mapCommunityPerson(
  row: unknown,
  shownName = displayNameOrDefault(row),
): CommunityPerson {
  const name = withoutPhoneName(shownName)
  return {
    name,
    ...mapChatUser(row),
    ...resolveAvatar(row),
    avatarInitial: textIn(row, 'avatar_initial', 'initial') || initialOfName(name),
  }
}
