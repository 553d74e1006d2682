/*
 * Answers what a member's message centre asks for: a summary by category, pages of notices, marks
 * as read, push settings and the list of talks. Notices come from the notice store and talks from
 * the chat store, so the two are counted and marked separately and meet in the summary. Both kinds
 * of marking change the store first and then build a new summary, so the reply already shows the
 * lower counts. Settings are the one state held here, kept per world and by member id.
 */
import { readAllTalks, sourceOf, talksOf, titleOf } from './chat'
import { shownAge } from './days'
import { pictureUrl } from './files'
import { memberById, type Member } from './members'
import { markRead, noticesOf, type KeptNotice, type Notice } from './notices'
import { storedPersonName } from './people'
import { flag, inLang, members, number, paged, text, type Actions, type Call } from './wire'
import { stateOf } from './world'

/**
 * A plain string is a member's own words and goes out untouched; a pair is spread so that the
 * caller's language picks one.
 */
const inWords = (call: Call, words: Notice['preview']): string =>
  typeof words === 'string' ? words : inLang(call, ...words)

/**
 * Undefined for notices without content, so callers must allow for a missing author.
 */
const authorOf = (call: Call, { content }: Notice) =>
  content ? memberById(call.world, content.authorId) : undefined

/** In one line: who says it, or what it is about. */
function shortly(call: Call, notice: Notice): string {
  const author = authorOf(call, notice)
  const words = inWords(call, notice.preview)
  // The name goes in front only if the content was written by whoever caused the notice. A comment
  // by 104 with authorId 104 reads "name: words". A like by 102 on a post of 101 has the liked
  // post's author in content, so the title is shown instead.
  if (author?.member_id === notice.by && notice.category === 'interaction')
    return `${titleOf(author)}: ${words}`
  const title = inLang(call, ...notice.title)
  return notice.category === 'system' ? `${title} · ${words}` : title
}

function noticeSummary(call: Call, member: Member, category: Notice['category']) {
  const notices = noticesOf(call.world, member).filter((each) => each.category === category)
  // Filtering keeps the store's order, newest first, so the first one left is the newest of its
  // category.
  const [newest] = notices
  return {
    count: notices.filter(({ isRead }) => !isRead).length,
    preview: newest ? shortly(call, newest) : '',
    display_time: newest ? shownAge(call, newest.time) : '',
    sort_time: newest?.time ?? 0,
  }
}

/** Chats have no list of notices: whoever opens this category comes to the chat with the newest line. */
function chatSummary(call: Call, member: Member) {
  // Talks that are read through don't count, even if their last line is newer than that of an
  // unread one.
  const talks = talksOf(call.world, member).filter(({ unread }) => unread > 0)
  const [newest] = talks
  // With nothing unread the reply is the count alone, without the empty preview and zero time that
  // notice categories send.
  if (!newest) return { count: 0 }
  // Chat lines are timed in milliseconds, the summary in whole seconds: 1700000000999 becomes
  // 1700000000. Without this, sort_time couldn't be compared across categories.
  const time = Math.floor(newest.last.time / 1000)
  return {
    count: talks.reduce((sum, { unread }) => sum + unread, 0),
    title: titleOf(newest.partner),
    preview: newest.last.text,
    display_time: shownAge(call, time),
    sort_time: time,
    url: `/pages/chat/chat?conversation_id=${newest.conversation.id}`,
  }
}

const summary = (call: Call, member: Member) => ({
  categories: {
    system: noticeSummary(call, member, 'system'),
    interaction: noticeSummary(call, member, 'interaction'),
    chat: chatSummary(call, member),
  },
})

/**
 * Button, content and author fields are spread in only where the notice has them; otherwise the
 * keys are absent, not null.
 */
function showNotice(call: Call, notice: KeptNotice) {
  const author = authorOf(call, notice)
  return {
    id: notice.id,
    title: inLang(call, ...notice.title),
    preview: inWords(call, notice.preview),
    display_time: shownAge(call, notice.time),
    unread: notice.isRead ? 0 : 1,
    url: notice.url,
    image: pictureUrl(call, notice.image ?? ''),
    ...(notice.action && {
      button_text: inLang(call, ...notice.action.label),
      action_url: notice.action.url,
    }),
    ...(notice.content && { identity: notice.content.identity, contentId: notice.content.id }),
    ...(author && { authorId: author.member_id, nickname: storedPersonName(author) }),
  }
}

/**
 * These names are at once the keys of the stored record, the fields read when saving and the
 * source of the type, so a new switch needs adding here alone.
 */
const SWITCHES = [
  'receive_message',
  'push_chat',
  'push_system',
  'push_interaction',
  'push_activity',
  'push_mall',
  'push_community',
] as const

type Settings = Record<(typeof SWITCHES)[number], 0 | 1>

/**
 * Goes through the whole list of names, so no key is missing; the cast is needed because
 * fromEntries forgets which keys it was given.
 */
const switched = (isOn: (name: (typeof SWITCHES)[number]) => boolean) =>
  Object.fromEntries(SWITCHES.map((name) => [name, isOn(name) ? 1 : 0])) as Settings

/** By member. */
const settings = stateOf(() => new Map<number, Settings>())

export const messageCenterActions: Actions = {
  'member_message_center/summary': members((call, member) => ({ data: summary(call, member) })),

  'member_message_center/items': members((call, member) => {
    const category = text(call, 'type')
    // An unknown type matches nothing and gives an empty page rather than an error.
    const notices = noticesOf(call.world, member).filter((each) => each.category === category)
    return paged(call, 'items', notices, (notice) => showNotice(call, notice))
  }),

  'member_message_center/mark_read': members((call, member) => {
    const category = text(call, 'type')
    // Talks aren't notices, so the type "chat" marks nothing here.
    markRead(call.world, member, (notice) => notice.category === category)
    return { data: { summary: summary(call, member) } }
  }),

  'member_message_center/mark_all_read': members((call, member) => {
    // Without a condition markRead takes notices of both categories; talks need the second call.
    markRead(call.world, member)
    readAllTalks(call.world, member)
    return { data: { summary: summary(call, member) } }
  }),

  'member_message_center/settings': members(({ world }, { member_id }) => ({
    data: { settings: settings(world).get(member_id) ?? switched(() => true) },
  })),

  'member_message_center/save_settings': members((call, { member_id }) => {
    // Replaces the whole record and merges nothing from the one saved before. Members who never
    // saved have no record and are shown every switch on.
    const saved = switched((name) => flag(call, name))
    settings(call.world).set(member_id, saved)
    return { data: { settings: saved } }
  }),

  'member_message_center/chat_conversations': members((call, member) => ({
    data: {
      items: talksOf(call.world, member)
        .slice(0, number(call, 'limit') || 30)
        .map(({ conversation, partner, last, unread }) => {
          // Widened to unknown values because not every talk need have goods behind it; without a
          // goods title the item is left undefined.
          const source: Record<string, unknown> = sourceOf(call, conversation)
          return {
            conversation_id: conversation.id,
            member_id: partner.member_id,
            title: titleOf(partner),
            note: last.text,
            time: Math.floor(last.time / 1000),
            unread_count: unread,
            avatar_file: pictureUrl(call, partner.avatar),
            items_commonid: source.items_commonid,
            item: source.trade_item_title
              ? {
                  title: source.trade_item_title,
                  cover: source.trade_item_cover,
                  price: source.trade_item_price,
                }
              : undefined,
          }
        }),
    },
  })),
}
