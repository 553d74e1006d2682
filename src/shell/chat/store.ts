import { ref, shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { asRecord, numberIn, textIn, type LooseRecord } from '~/data/values'
import type { Chat, ChatConversation, ChatConversations, ChatUser } from '~/platform/chat'
import { platform } from '~/platform/current'
import { callCloud } from '../http/callCloud'
import { friendlyTime } from './timeMark'

/** In milliseconds between two looks while somebody follows. It grows while nobody answers. */
const PAUSE = 3000
const LONGEST_PAUSE = 30_000
const MINUTE = 60_000

const list = shallowRef<readonly ChatConversation[]>([])
const users = shallowRef<Readonly<Record<string, ChatUser>>>({})
/** All talks come in one answer. */
const hasMore = ref(true)
const minute = ref(0)
const turns = useTurns({ closed: false })
let lastAnswer = ''
/** Whose talks these are: nobody else sees them. */
let owner = ''

const memberNow = () => platform().account.currentUser()?.uid ?? ''

function toConversation(value: unknown): ChatConversation {
  const { source, partner } = asRecord(value)
  return {
    id: textIn(value, 'id'),
    title: textIn(value, 'title'),
    note: textIn(value, 'note'),
    time: numberIn(value, 'time'),
    unread_count: numberIn(value, 'unread'),
    friend_uid: textIn(partner, '_id'),
    user_info: {
      nickname: textIn(partner, 'nickname'),
      avatar_file: asRecord(partner).avatar_file,
    },
    source,
  }
}

function mergeUsers(records: Readonly<Record<string, ChatUser>>) {
  users.value = { ...users.value, ...records }
}

function take(answer: LooseRecord, uid: string) {
  const rows = Array.isArray(answer.conversations) ? answer.conversations : []
  hasMore.value = false
  minute.value = Math.floor(Date.now() / MINUTE)
  // Most looks bring nothing new: then nothing is drawn again.
  const text = uid + JSON.stringify(rows)
  if (text === lastAnswer) return
  lastAnswer = text
  owner = uid
  list.value = rows.map(toConversation)
  mergeUsers(
    Object.fromEntries(
      list.value.map(({ friend_uid = '', user_info = {} }) => [friend_uid, user_info]),
    ),
  )
}

async function load() {
  const isNewest = turns.next()
  const uid = memberNow()
  const answer = await callCloud('chat', 'conversations')
  if (isNewest()) take(answer, uid)
}

let followers = 0
let timer: ReturnType<typeof setTimeout> | undefined

function lookLater(pause: number) {
  clearTimeout(timer)
  timer = setTimeout(async () => {
    const next = await load().then(
      () => PAUSE,
      () => Math.min(pause * 2, LONGEST_PAUSE),
    )
    if (followers) lookLater(next)
  }, pause)
}

function follow() {
  followers += 1
  if (followers === 1) lookLater(PAUSE)
  let isFollowing = true
  return () => {
    if (!isFollowing) return
    isFollowing = false
    followers -= 1
    if (!followers) clearTimeout(timer)
  }
}

export const talks: ChatConversations = {
  get list() {
    // Read in any case, or whoever looks before the first answer never hears of it.
    const talksOfOwner = list.value
    return owner === memberNow() ? talksOfOwner : []
  },
  get hasMore() {
    return hasMore.value
  },
  reset() {
    hasMore.value = true
  },
  loadMore: load,
  async clearUnread() {
    await callCloud('chat', 'readAll')
    await load()
  },
  follow,
}

/** The chat module of a browser: the local chat service behind what the app asks of any. */
export const browserChat: Chat = {
  chatPage: '/pages/chat/chat',
  conversations: talks,
  users: {
    get map() {
      return users.value
    },
    // Talks come with their partners.
    load: async () => {},
    merge: mergeUsers,
  },
  friendlyTime,
  get heartbeat() {
    return minute.value
  },
}
