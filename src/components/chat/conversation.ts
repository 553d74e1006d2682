/*
 * Derives the texts and pictures of a talk's row from the loosely shaped records of the chat
 * module. Each exported function takes the talk, computes one part of the row and keeps no state;
 * picture and trade both read the traded item out of `talk.source`.
 */
import { formatWanAmount } from '~/common/amount'
import { firstMediaRef, mediaRefText } from '~/data/media'
import { readConversationItem } from '~/data/messages/tradedItem'
import { memberDisplayName } from '~/data/names'
import { fields, recordIn, textIn } from '~/data/values'
import type { ChatConversation } from '~/platform/chat'
import { platform } from '~/platform/current'
import { t } from '~/texts/translate'

// What the chat module's own list shows of a talk

const profileOf = (talk: ChatConversation) =>
  recordIn(talk, 'user_info', 'friend_user_info', 'member_info')

export const conversationName = (talk: ChatConversation): string =>
  memberDisplayName(
    { nickname: textIn(profileOf(talk), 'nickname', 'realname'), member_name: talk.title },
    t('messageCenter.unknownChat'),
  )

/** What must not be missed in the talk. */
export function conversationRedNote(talk: ChatConversation): string {
  const mentions = talk.remind_msg_ids
  // The order is the ranking: empty entries drop out and the first one left wins, so a talk with a
  // draft and a mention shows the draft.
  const [name] = [
    talk.hasDraft ? 'draft' : '',
    Array.isArray(mentions) && mentions.length ? 'mentioned' : '',
    talk.unread_group_notice_id ? 'unreadGroupNotice' : '',
  ].filter(Boolean)
  return name ? t(`im.conversation.redNote.${name}`) : ''
}

/** Some modules write day, weekday and clock: a list has room for the day. */
export function conversationTime({ time }: ChatConversation): string {
  const text = (time && platform().chat.friendlyTime?.(time)) || ''
  const parts = text.split(' ')
  // Both conditions are needed: '2026/12/30 周三 15:20' is cut to '2026/12/30', while '昨天 15:20' has
  // only two parts and stays whole.
  return parts.length === 3 && text.includes('/') ? (parts[0] ?? '') : text
}

/** An address, or the id of a stored file. */
export function conversationAvatar(talk: ChatConversation): string {
  const item = readConversationItem(talk.source, { goods: true })
  // An unknown seller or partner counts as a match. Only two known ids that differ hold the
  // seller's picture back, since it would then show somebody other than the partner.
  const isSeller = !item?.sellerUid || !talk.friend_uid || item.sellerUid === talk.friend_uid
  const own = ['avatar_file', 'avatarFile', 'avatar', 'avatarUrl', 'member_avatar']
  return firstMediaRef(
    talk.avatar_file,
    ...fields(profileOf(talk), ...own),
    ...fields(talk, 'avatar', 'avatarUrl', 'friend_avatar'),
    isSeller ? item?.sellerAvatar : '',
  )
}

export function conversationTrade(talk: ChatConversation) {
  const item = readConversationItem(talk.source, { goods: true })
  if (!item?.title && !item?.cover) return undefined
  // A price that isn't above 0 becomes an empty text, not '¥0'.
  const { title, price } = item
  return {
    title,
    cover: mediaRefText(item.cover),
    price: price > 0 ? formatWanAmount(price, { currency: '¥' }) : '',
  }
}
