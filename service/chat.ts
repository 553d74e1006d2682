/*
 * Keeps the conversations of a world in a map and answers the chat calls on them. A call about one
 * talk needs a logged-in member first, then a conversation, which is opened if the two have none
 * about that item. Messages carry the time at which they arrive, so a sample member's answer is
 * stored at once but stays hidden until then. Unread counts come from comparing these times with
 * each side's last look.
 */
import { accountProfile, hasLoggedIn, loggedIn, memberByUid, noLogin } from './account'
import { chatAnswer } from './chatAnswers'
import { sampleConversations } from './chatSamples'
import type { CloudMethod, CloudRequest } from './cloud'
import type { Member } from './members'
import { asFields } from './read'
import { tradedItem } from './tradedItem'
import { nested, text } from './wire'
import { stateOf, type World } from './world'

interface Message {
  id: number
  /** Account of the writer. */
  from: string
  text: string
  /** In milliseconds. An answer on its way has a time to come and can't be read before. */
  time: number
}

/**
 * Both sides are held as account uids, and `readAt` uses the same uids as its keys.
 */
export interface Conversation {
  id: string
  buyer: string
  seller: string
  /** What the talk is about. */
  source: Record<string, unknown>
  /**
   * In the order of writing, which can differ from the order of arrival.
   */
  messages: Message[]
  /** By account: when it last looked. */
  readAt: Record<string, number>
}

/**
 * Keyed by conversation id and filled at first with the sample talks, timed back from the start of
 * the world.
 */
const conversations = stateOf(
  ({ startedAt }) => new Map(sampleConversations(startedAt).map((each) => [each.id, each])),
)

/**
 * Clients name the item under either key, as a number or a string, so 1012 and '1012' have to
 * compare equal. Talks without an item share the empty string, which gives two people one general
 * talk.
 */
const itemOf = (source: Record<string, unknown>) =>
  String(source.items_id ?? source.trade_item_id ?? '')

/** One conversation for each buyer, seller and item; an open one is taken up again. */
export function openConversation(
  world: World,
  { buyer, seller, source }: { buyer: Member; seller: Member; source: Record<string, unknown> },
): string {
  const people = [buyer.uni_uid, seller.uni_uid]
  const open = conversations(world)
  // The two may stand in either role: a seller who writes back about the same item lands in the
  // buyer's talk instead of opening a second one.
  const known = [...open.values()].find(
    (each) =>
      people.includes(each.buyer) &&
      people.includes(each.seller) &&
      itemOf(each.source) === itemOf(source),
  )
  if (known) {
    // Newer details overwrite older ones, and keys that the client left out this time stay.
    Object.assign(known.source, source)
    return known.id
  }
  // Nothing here removes a conversation, so the size gives a fresh id: after the three samples
  // comes chat-4. Deleting entries would make ids repeat.
  const id = `chat-${open.size + 1}`
  open.set(id, {
    id,
    buyer: buyer.uni_uid,
    seller: seller.uni_uid,
    source: { ...source },
    messages: [],
    readAt: {},
  })
  return id
}

/** The chat page shows its title as it comes: never a whole mobile number. */
export const titleOf = (partner: Member) =>
  partner.nickname || partner.member_name.replace(/^(\d{3})\d{5}(\d{3})$/, '$1*****$2')

/**
 * Expects a member of the conversation. Anybody who isn't the buyer is taken for the seller.
 */
const partnerOf = (conversation: Conversation, member: Member) =>
  conversation.buyer === member.uni_uid ? conversation.seller : conversation.buyer

/**
 * Sorting is needed because an answer is stored before it is due. If it is due at 1800 ms and its
 * reader writes again at 1000 ms, that later entry comes first. `filter` makes a new array, so the
 * stored order isn't touched.
 */
const arrived = (conversation: Conversation) =>
  conversation.messages
    .filter((message) => message.time <= Date.now())
    .sort((one, other) => one.time - other.time)

/** What the talk is about, as it stands now. What is gone keeps the words that its clients sent. */
export function sourceOf(call: Pick<CloudRequest, 'world' | 'origin'>, { source }: Conversation) {
  const item = tradedItem(call, Number(itemOf(source)))
  if (!item) return { ...source, trade_item_status: '' }
  const { trade_item_title, trade_item_price, trade_item_cover, trade_item_status } = item
  // Later spreads win: the item fills the gaps, the client's words go over it, and title, price,
  // cover and status are then taken from the item again. For shop goods the client's title stays,
  // if it sent one.
  return {
    ...item,
    ...source,
    // Shop goods are named in both languages: their clients have picked one.
    ...(item.trade_item_sale_scene !== 'mall' && { trade_item_title }),
    trade_item_price,
    trade_item_cover,
    trade_item_status,
  }
}

/** The member's conversations, the latest first. */
export function conversationsOf(world: World, member: Member) {
  return [...conversations(world).values()]
    .filter((each) => [each.buyer, each.seller].includes(member.uni_uid))
    .map((conversation) => {
      // Only what has arrived counts, so an answer on its way changes neither the order nor the
      // unread number.
      const messages = arrived(conversation)
      // Someone who has never looked has 0 here, and everything from the other side is unread.
      const seen = conversation.readAt[member.uni_uid] ?? 0
      return {
        conversation,
        partner: memberByUid(world, partnerOf(conversation, member)),
        last: messages.at(-1),
        unread: messages.filter((each) => each.from !== member.uni_uid && each.time > seen).length,
      }
    })
    .sort((one, other) => (other.last?.time ?? 0) - (one.last?.time ?? 0))
}

/** Those in which somebody has written: many only open a chat and leave again. */
export const talksOf = (world: World, member: Member) =>
  conversationsOf(world, member).flatMap(({ last, partner, ...others }) =>
    last && partner ? { ...others, last, partner } : [],
  )

export function readAllTalks(world: World, member: Member) {
  for (const { conversation } of conversationsOf(world, member)) {
    // An answer that is still on its way has a later time and will count as unread when it comes.
    conversation.readAt[member.uni_uid] = Date.now()
  }
}

/**
 * A talk without messages gets an empty note and time 0, as `messages` also shows talks in which
 * nobody has written yet.
 */
function shown(request: CloudRequest, entry: ReturnType<typeof conversationsOf>[number]) {
  const { conversation, partner, last, unread } = entry
  return {
    id: conversation.id,
    title: partner ? titleOf(partner) : '',
    partner: partner && accountProfile(request, partner),
    source: sourceOf(request, conversation),
    note: last?.text ?? '',
    time: last?.time ?? 0,
    unread,
  }
}

/** The conversation that is named, or the one with the account that is named. */
function find(request: CloudRequest, member: Member): Conversation | undefined {
  const { world } = request
  const source = asFields(nested(request, 'source'))
  const known = conversations(world).get(text(request, 'conversation_id'))
  if (known) {
    // An outsider gets the same answer as for an id that doesn't exist, and this comes before the
    // source is changed.
    if (![known.buyer, known.seller].includes(member.uni_uid)) return undefined
    Object.assign(known.source, source)
    return known
  }
  // Reached without a conversation id or with an unknown one. Nobody can open a talk with
  // themselves.
  const partner = memberByUid(world, text(request, 'user_id'))
  if (!partner || partner === member) return undefined
  // The one who asks becomes the buyer of a new talk. This happens for reading too, so opening the
  // chat page is enough to create one.
  return conversations(world).get(
    openConversation(world, { buyer: member, seller: partner, source }),
  )
}

/**
 * Wraps a method that works on one talk: `run` is called only with a logged-in member who takes
 * part in the conversation. The order matters, because `find` may open a talk in that member's
 * name.
 */
const inConversation =
  (
    run: (request: CloudRequest, member: Member, conversation: Conversation) => object,
  ): CloudMethod =>
  (request) => {
    const member = loggedIn(request)
    if (!member) return noLogin
    const conversation = find(request, member)
    if (!conversation) return { errCode: 'no-conversation', errMsg: '找不到这个聊天' }
    return { ...run(request, member, conversation) }
  }

const list: CloudMethod = (request) => {
  const member = loggedIn(request)
  if (!member) return noLogin
  return {
    conversations: talksOf(request.world, member).map((each) => shown(request, each)),
  }
}

const messages = inConversation((request, member, conversation) => {
  // Compares the objects themselves, which works because `conversationsOf` hands on the stored
  // conversation and not a copy.
  const entry = conversationsOf(request.world, member).find(
    (each) => each.conversation === conversation,
  )
  return {
    conversation: entry && shown(request, entry),
    messages: arrived(conversation).map(({ id, from, text, time }) => ({
      id,
      text,
      time,
      mine: from === member.uni_uid,
    })),
  }
})

const send = inConversation((request, member, conversation) => {
  const written = text(request, 'text')
  if (!written) return { errCode: 'empty', errMsg: '请输入内容' }
  // Numbers run from 1 within each conversation, and they stay unique as long as messages are only
  // added.
  const add = (from: string, words: string, time: number) => {
    const message = { id: conversation.messages.length + 1, from, text: words, time }
    conversation.messages.push(message)
    return message
  }
  const { id, time } = add(member.uni_uid, written, Date.now())
  const partner = memberByUid(request.world, partnerOf(conversation, member))
  // Somebody who has logged in speaks for themselves.
  if (partner && !hasLoggedIn(request.world, partner)) {
    // The delay depends on the length of the text, from 900 to 1800 ms: 23 characters give 900 + 3
    // * 100 = 1200. The reply below doesn't mention the answer; a client sees it when it asks for
    // the messages again.
    add(partner.uni_uid, chatAnswer(partner, written), time + 900 + (written.length % 10) * 100)
  }
  return { conversation_id: conversation.id, message: { id, text: written, time, mine: true } }
})

const read = inConversation((_request, member, conversation) => {
  conversation.readAt[member.uni_uid] = Date.now()
  return {}
})

const readAll: CloudMethod = (request) => {
  const member = loggedIn(request)
  if (!member) return noLogin
  readAllTalks(request.world, member)
  return {}
}

export const chatMethods = {
  'chat/conversations': list,
  'chat/messages': messages,
  'chat/send': send,
  'chat/read': read,
  'chat/readAll': readAll,
}
