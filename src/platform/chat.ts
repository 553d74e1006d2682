import type { Component } from 'vue'

/** A talk as the chat module keeps it. Other modules send more fields, and some as records with a `value`. */
export interface ChatConversation {
  id: string
  title?: string
  /** The last line. */
  note?: string
  /** In milliseconds. */
  time?: number
  unread_count?: number
  friend_uid?: string
  user_info?: ChatUser
  source?: unknown
  [field: string]: unknown
}

/** The member's talks; list and end are reactive. */
export interface ChatConversations {
  readonly list: readonly ChatConversation[]
  readonly hasMore: boolean
  /** Starts over at the first page. What is there stays until that has come. */
  reset(): void
  loadMore(): Promise<void>
  /** Marks every line of every talk as read. */
  clearUnread(): Promise<void>
  /** Keeps the list up to date until the answered function is called. */
  follow(): () => void
}

export interface ChatUser {
  nickname?: string
  avatar_file?: unknown
}

/** Whom the member talks with, by their ids at the chat service. */
export interface ChatUsers {
  /** Reactive. */
  readonly map: Readonly<Record<string, ChatUser>>
  load(ids: readonly string[]): Promise<void>
  merge(records: Readonly<Record<string, ChatUser>>): void
}

/** The shell's chat module. It translates its texts through the app's own i18n instance. */
export interface Chat {
  /** Route of the chat page, with a leading slash. */
  chatPage: string
  conversations?: ChatConversations
  users?: ChatUsers
  /** A time as people say it: today's by the clock, older ones by the day. */
  friendlyTime?(ms: number): string
  /** Reactive: changes when texts about times have grown old. */
  readonly heartbeat?: number
  /** A temporary address for a stored file. */
  fileUrl?(fileId: string): Promise<string>
  /** What other parts of the shell draw over the picture of a talk. */
  avatarOverlays?(conversation: ChatConversation): { component: Component; props?: object }[]
  /** Stands for members without a picture. */
  defaultAvatar?: string
  /** Marks the pushes that the module deals with itself. */
  pushType?: string
}
