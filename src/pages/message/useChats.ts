import { computed, watch, type Ref } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { hasKitLogin } from '~/common/memberSession'
import { chatPage } from '~/common/routes'
import { useFollowedChats } from '~/components/chat/useFollowedChats'
import {
  fetchChats,
  findChats,
  mergeChats,
  MOST_CHATS,
  toModuleChat,
  type ChatRow,
} from '~/data/messages/chats'
import { refreshMessageBadgeCount } from '~/data/messages/summary'
import { resolveProfiles } from '~/data/profiles'
import type { ChatConversation } from '~/platform/chat'
import { platform } from '~/platform/current'
import { onPageShow, usePage } from '~/platform/page'

/** However many talks are hidden, this is as far as one look goes back. */
const MOST_PAGES = 4

/** The module keeps names and pictures of those whom it knows; the account service knows the others. */
async function nameUnknownPartners() {
  const { conversations, users } = platform().chat
  if (!conversations || !users) return
  const isUnknown = ({ group_id, friend_uid = '' }: ChatConversation) =>
    !group_id && friend_uid && !users.map[friend_uid]?.avatar_file
  const uids = [...new Set(conversations.list.filter(isUnknown).map((each) => each.friend_uid!))]
  if (!uids.length) return
  const profiles = await resolveProfiles(uids)
  const found = uids.flatMap((uid) => {
    const { name, avatar } = profiles.get(uid) ?? {}
    return name || avatar ? [[uid, { nickname: name, avatar_file: avatar }] as const] : []
  })
  if (found.length) users.merge(Object.fromEntries(found))
  else await users.load(uids).catch(() => {})
}

async function loadModuleChats() {
  const { conversations } = platform().chat
  if (!conversations) return
  conversations.reset()
  await conversations.loadMore()
  for (let page = 0; page < MOST_PAGES; page++) {
    if (!conversations.hasMore || conversations.list.length >= MOST_CHATS) break
    await conversations.loadMore()
  }
  await nameUnknownPartners()
}

/** The member's talks: those that the backend lists, and those of the chat module. */
export function useChats(keyword: Ref<string>) {
  const page = usePage()
  const backend = useLatest(fetchChats)
  const own = useLatest(loadModuleChats)

  const all = computed(() => {
    const { conversations, users } = platform().chat
    const shown = conversations?.list.filter(({ hidden }) => !hidden) ?? []
    return mergeChats([
      ...(backend.data.value ?? []),
      ...shown.map((talk) => toModuleChat(talk, users?.map ?? {})),
    ])
  })
  const chats = computed(() => findChats(all.value, keyword.value))
  /** Either side alone can fill the list. */
  const state = computed(() => {
    const states = [backend.state.value, own.state.value]
    if (states.some((each) => each === 'loading' || each === 'idle')) return 'loading'
    return states.includes('error') ? 'error' : 'done'
  })

  const load = () => Promise.all([backend.load(), own.load()])

  useFollowedChats()
  onPageShow(() => {
    if (hasKitLogin()) void load()
  })

  // Lines that come in, or are read elsewhere, change what the badge counts.
  const unread = computed(() => all.value.reduce((sum, chat) => sum + chat.unread, 0))
  watch(unread, () => {
    if (page.onTop && state.value === 'done') void refreshMessageBadgeCount({ force: true })
  })

  return {
    chats,
    state,
    async reload() {
      if (ensureLoggedIn('/pages/message/message')) await load()
    },

    /** Resolves when no line of any talk waits any more. */
    async clearUnread() {
      await platform().chat.conversations?.clearUnread()
      backend.data.value = backend.data.value?.map((row) => ({ ...row, unread: 0 }))
    },

    open({ id, url }: ChatRow) {
      const route = url || (id && chatPage(id))
      if (route) void platform().router.openPage(route, { animationMs: 300 })
    },
  }
}
