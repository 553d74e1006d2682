import { asRecord, recordIn, textIn, numberIn, type LooseRecord } from '~/data/values'
import { callCloud, LOGIN_GONE } from '../http/callCloud'

export interface ChatMessage {
  id: number | string
  text: string
  /** In milliseconds. */
  time: number
  mine: boolean
}

export interface Conversation {
  id: string
  title: string
  /** At the chat service. */
  partner: string
  partnerAvatar: string
  /** What the talk is about. */
  source: LooseRecord
  unread: number
}

/** The conversation that is meant: by its id, else by its partner and what it is about. */
export interface Talk {
  conversation_id: string
  user_id: string
  source?: LooseRecord
}

const failsWith =
  (code: string) =>
  (failure: unknown): boolean =>
    asRecord(failure).errCode === code

export const isLoginGone = failsWith(LOGIN_GONE)
/** There is none of that name, or it is somebody else's. */
export const isNoTalk = failsWith('no-conversation')

const callChat = (method: string, talk: Talk, fields?: LooseRecord): Promise<LooseRecord> =>
  callCloud('chat', method, { ...talk, ...fields })

const toMessage = (value: unknown): ChatMessage => ({
  id: numberIn(value, 'id'),
  text: textIn(value, 'text'),
  time: numberIn(value, 'time'),
  mine: asRecord(value).mine === true,
})

export async function fetchMessages(talk: Talk) {
  const { conversation, messages } = await callChat('messages', talk)
  const known: Conversation = {
    id: textIn(conversation, 'id'),
    title: textIn(conversation, 'title'),
    partner: textIn(recordIn(conversation, 'partner'), '_id'),
    partnerAvatar: textIn(recordIn(recordIn(conversation, 'partner'), 'avatar_file'), 'url'),
    source: recordIn(conversation, 'source'),
    unread: numberIn(conversation, 'unread'),
  }
  return { conversation: known, messages: Array.isArray(messages) ? messages.map(toMessage) : [] }
}

export async function sendMessage(talk: Talk, text: string): Promise<ChatMessage> {
  const { message } = await callChat('send', talk, { text })
  return toMessage(message)
}

export const markRead = (talk: Talk) => callChat('read', talk)
