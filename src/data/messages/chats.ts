import { v1Request } from '~/common/v1Api'
import type { ChatConversation, ChatUser } from '~/platform/chat'
import { isKorean } from '~/texts/locale'
import { t } from '~/texts/translate'
import { firstMediaRef, normalizeMessageMediaUrl } from '../media'
import { maskAccountLikeName, maskMobileName, memberDisplayName } from '../names'
import {
  asRecord,
  fields,
  filledIn,
  firstText,
  isRecord,
  numberIn,
  parseJsonArray,
  recordIn,
  textIn,
  textOf,
  toFiniteNumber,
  type LooseRecord,
} from '../values'
import { MESSAGE_CENTER } from './summary'
import { readConversationItem, type ConversationTradeItem } from './tradedItem'

/** A talk as the messages tab shows it, from the backend's list or from the chat module's. */
export interface ChatRow {
  /** Two rows with a common key are the same talk: its ids, and its partner with the thing. */
  keys: readonly string[]
  /** The talk's id at the chat service; empty for a talk that only has a page. */
  id: string
  url: string
  /** The partner's own choice at the account service: it comes before what the talk is called. */
  chosenName: string
  name: string
  /** An address, or the id of a stored file. */
  avatar: string
  /** The last line. Its time text is empty where only the time itself is known. */
  line: { text: string; time: number; timeText: string }
  unread: number
  item: { title: string; cover: string }
  /** Who has counted the unread lines. Where both have, they counted the same ones. */
  isCounted: 'backend' | 'module'
}

export type ChatUserMap = Readonly<Record<string, ChatUser>>

/** Some fields stand in a record of their own, under "value". */
const unwrapped = (value: unknown): unknown =>
  isRecord(value) && 'value' in value ? value.value : value

const AGENCY = ['픽업대행사', '代卖服务', '代卖客服', '平台代卖']

/** The runners' service has one name in each language. */
function localizeDisplayName(name: string): string {
  if (!AGENCY.includes(name.trim())) return name
  return isKorean() ? '픽업대행사' : '代卖服务'
}

/** What is masked, as numbers are, shows only where nobody knows a name. */
const bestName = (...names: readonly string[]): string =>
  names.find((name) => name && !name.includes('***')) ?? firstText(...names)

const CONVERSATION_IDS = [
  ...['conversation_id', 'conversationId', 'support_conversation_key', 'conversation_key'],
  ...['id', 'url'],
]
const PARTNER_IDS = ['member_id', 'memberId', 'friend_uid', 'user_id']
const ITEM_IDS = ['items_commonid', 'itemsCommonId', 'items_id', 'itemsId']

const itemRecord = (talk: LooseRecord): LooseRecord | undefined =>
  fields(talk, 'item', 'trade_item', 'tradeItem').find(isRecord)

function keysOf(talk: LooseRecord): string[] {
  const partner = filledIn(talk, ...PARTNER_IDS)
  const thing = itemRecord(talk) ?? asRecord(unwrapped(talk.source))
  const item = filledIn(talk, ...ITEM_IDS) || filledIn(thing, ...ITEM_IDS)
  const trade = partner && item ? `trade_chat_${partner}_${item}` : ''
  return [filledIn(talk, ...CONVERSATION_IDS), trade].filter(Boolean)
}

/** Below this a time counts as seconds. */
const FIRST_MILLIS = 1e11

function timeIn(talk: LooseRecord, ...names: string[]): number {
  const time = toFiniteNumber(filledIn(talk, ...names))
  return time > 0 && time < FIRST_MILLIS ? time * 1000 : time
}

const unreadIn = (talk: LooseRecord): number =>
  numberIn(talk, 'unread_count') || (talk.unread ? 1 : 0)

function shownItem(talk: LooseRecord): ChatRow['item'] {
  const item = itemRecord(talk) ?? readConversationItem(unwrapped(talk.source))
  const title = textIn(item, 'title', 'items_name', 'trade_item_title').trim()
  const covers = [
    ...fields(item, 'cover', 'image', 'trade_item_cover'),
    ...fields(talk, 'image', 'cover'),
  ]
  return { title, cover: covers.map(normalizeMessageMediaUrl).find(Boolean) ?? '' }
}

const common = (talk: LooseRecord) => ({
  keys: keysOf(talk),
  url: textIn(talk, 'url').trim(),
  unread: unreadIn(talk),
  item: shownItem(talk),
})

export function toBackendChat(value: unknown): ChatRow {
  const talk = asRecord(value)
  const title = textIn(talk, 'title').trim()
  return {
    ...common(talk),
    id: filledIn(talk, ...CONVERSATION_IDS.filter((name) => name !== 'url')),
    chosenName: '',
    name: bestName(memberDisplayName(talk, maskMobileName(title)), maskAccountLikeName(title)),
    avatar: firstMediaRef(...fields(talk, 'avatar_file', 'avatar').map(unwrapped)),
    line: {
      text: firstText(...fields(talk, 'note', 'preview', 'last_message')),
      time: timeIn(talk, 'time', 'sort_time', 'last_time', 'update_time'),
      timeText: filledIn(talk, 'display_time', 'displayTime'),
    },
    isCounted: 'backend',
  }
}

/** The picture of the thing's seller, but only if the partner is the seller. */
const sellerAvatar = (item: ConversationTradeItem | undefined, partner: string): string =>
  item && !(item.sellerUid && partner && item.sellerUid !== partner) ? item.sellerAvatar : ''

export function toModuleChat(talk: ChatConversation, users: ChatUserMap): ChatRow {
  const partner = textIn(talk, 'friend_uid')
  const user = users[partner]
  const last = asRecord(unwrapped(talk._last_visible_msg))
  const profile = recordIn(talk, 'user_info')
  const pictures = [
    talk.avatar_file,
    // The talk's own record of its partner can be an old one.
    user?.avatar_file,
    profile.avatar_file,
    sellerAvatar(readConversationItem(unwrapped(talk.source)), partner),
    partner && last.from_uid === partner ? last.avatar_file : '',
  ]
  return {
    ...common(talk),
    id: talk.id,
    chosenName: bestName(
      ...[user?.nickname, profile.nickname].map((name) => maskMobileName(textOf(name).trim())),
    ),
    name: maskAccountLikeName(talk.title || last.nickname),
    avatar: firstMediaRef(...pictures.map(unwrapped)),
    line: {
      text: firstText(...fields(talk, 'note', 'preview', 'last_message')),
      time: timeIn(talk, 'time', 'update_time'),
      timeText: '',
    },
    isCounted: 'module',
  }
}

/** One row of two that are the same talk. What the newer one leaves open, the older one fills in. */
function mergeTwo(known: ChatRow, other: ChatRow): ChatRow {
  const [newer, older] =
    other.line.time > known.line.time ? [other, known] : ([known, other] as const)
  const isSameCount = known.isCounted !== other.isCounted
  return {
    keys: [...new Set([...known.keys, ...other.keys])],
    id: newer.id || older.id,
    url: newer.url || older.url,
    chosenName: bestName(newer.chosenName, older.chosenName),
    name: bestName(newer.name, older.name),
    avatar: newer.avatar || older.avatar,
    line: newer.line.text ? newer.line : older.line,
    item: newer.item.title ? newer.item : older.item,
    unread: isSameCount ? Math.max(known.unread, other.unread) : known.unread + other.unread,
    isCounted: isSameCount ? 'backend' : known.isCounted,
  }
}

/** Each talk once, also if both the backend and the chat service list it. */
export function mergeChats(rows: readonly ChatRow[]): ChatRow[] {
  const merged: ChatRow[] = []
  for (const row of rows) {
    const index = merged.findIndex(({ keys }) => keys.some((key) => row.keys.includes(key)))
    const known = merged[index]
    if (known) merged[index] = mergeTwo(known, row)
    else merged.push(row)
  }
  return merged
}

/** No more talks than these are asked for and shown. */
export const MOST_CHATS = 30

const shownName = ({ chosenName, name }: ChatRow): string =>
  localizeDisplayName(bestName(chosenName, name)) || t('messageCenter.unknownChat')

const mentions =
  (word: string) =>
  (row: ChatRow): boolean =>
    [shownName(row), row.line.text, row.item.title].join(' ').toLowerCase().includes(word)

/** The newest talks that mention the words. */
export const findChats = (rows: readonly ChatRow[], keyword: string): ChatRow[] =>
  rows
    .filter(mentions(keyword.trim().toLowerCase()))
    .sort((one, other) => other.line.time - one.line.time)
    .slice(0, MOST_CHATS)
    .map((row) => ({ ...row, name: shownName(row) }))

/** The trade chats that the backend knows of. */
export async function fetchChats(): Promise<ChatRow[]> {
  const params = { limit: MOST_CHATS }
  const { data } = await v1Request(MESSAGE_CENTER, 'chat_conversations', params, { withAuth: true })
  return parseJsonArray(asRecord(data).items).map(toBackendChat)
}
