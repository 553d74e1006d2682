import type { Component } from 'vue'

export interface ChatConversation {
  id: string
  title?: string
  unread?: number
  time?: number
  source?: Record<string, unknown>
  [field: string]: unknown
}

export interface ChatConversations {
  list: ChatConversation[]
  hasMore: boolean
  loading: boolean
  reset?(): void
  loadMore?(): Promise<void>
  clearUnread?(id: string): void
}

export interface ChatUser {
  nickname?: string
  avatar_file?: { url?: string }
}

/** The shell's chat module. It translates its texts through the app's own i18n instance. */
export interface Chat {
  /** Route of the chat page, with a leading slash. */
  chatPage: string
  conversations?: ChatConversations
  chatUsers?: {
    get(ids: readonly string[]): Readonly<Record<string, ChatUser>>
    merge(records: readonly (ChatUser & { uid: string })[]): void
  }
  friendlyTime?(ms: number): string
  chatFileUrl?(fileId: string): Promise<string>
  /** Draws a conversation's row in place of the module's own. */
  conversationRow?: Component
}
