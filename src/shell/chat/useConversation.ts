import { computed, ref, shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { logInFrom } from '~/common/loginGuard'
import { hasKitLogin } from '~/common/memberSession'
import { decodedText } from '~/common/text'
import { events } from '~/config/signals'
import { refreshMessageBadgeCount } from '~/data/messages/summary'
import { readConversationItem } from '~/data/messages/tradedItem'
import type { LooseRecord } from '~/data/values'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { onPageHide, onPageLoad, onPageShow, onPageUnload, usePage } from '~/platform/page'
import {
  fetchMessages,
  isLoginGone,
  isNoTalk,
  markRead,
  sendMessage,
  type ChatMessage,
  type Conversation,
  type Talk,
} from './calls'
import { talks } from './store'
import { readTradedItem, sourceIn } from './tradedItem'

/** In milliseconds between two looks for new messages. It grows while nobody answers. */
const PAUSE = 2000
const LONGEST_PAUSE = 30_000

const MESSAGES = '/pages/message/message'

/** The talk that the page was opened for, kept up to date while the page shows. */
export function useConversation() {
  const page = usePage()
  const turns = useTurns()
  const state = ref<'loading' | 'done' | 'error' | 'guest'>('loading')
  const title = ref('')
  const conversation = shallowRef<Conversation>()
  const messages = shallowRef<readonly ChatMessage[]>([])
  const talk = ref<Talk>({ conversation_id: '', user_id: '' })

  let timer: ReturnType<typeof setTimeout> | undefined
  let isShown = false
  let hasAskedForLogin = false

  function showTitle(text: string) {
    title.value = text
    page.bars.setTitle(text)
  }

  const logIn = () => logInFrom(page)

  /** Once by itself: whoever comes back without a login would never get out. */
  function askForLogin() {
    state.value = 'guest'
    if (!hasAskedForLogin) logIn()
    hasAskedForLogin = true
  }

  function rest() {
    clearTimeout(timer)
    turns.cancel()
  }

  function leave() {
    isShown = false
    rest()
  }

  function lookLater(pause: number) {
    clearTimeout(timer)
    if (isShown) timer = setTimeout(() => void look(pause), pause)
  }

  async function readAll() {
    try {
      await markRead(talk.value)
      // The badge counts them too, by the list where the backend doesn't know of them.
      await talks.loadMore().catch(() => {})
      await refreshMessageBadgeCount({ force: true })
    } catch {
      // The next look tries again.
    }
  }

  /** The pages below still show the thing as it stood when they were loaded. */
  function tellTradeStatus(source: LooseRecord) {
    const known = readConversationItem(conversation.value?.source ?? talk.value.source)
    const item = readConversationItem(source)
    if (!known || !item?.status || item.status === known.status) return
    const { id: itemsId, commonId, status: tradeStatus } = item
    const tradeStatusLabel = readTradedItem(source)?.status ?? ''
    emitEvent(events.tradeStatus, { itemsId, commonId, tradeStatus, tradeStatusLabel })
  }

  function take(answer: Awaited<ReturnType<typeof fetchMessages>>) {
    state.value = 'done'
    tellTradeStatus(answer.conversation.source)
    conversation.value = answer.conversation
    talk.value.conversation_id = answer.conversation.id
    if (!title.value) showTitle(answer.conversation.title)
    // Most looks bring nothing new: then nothing is drawn again.
    if (answer.messages.length !== messages.value.length) messages.value = answer.messages
    if (answer.conversation.unread && isShown) void readAll()
  }

  async function look(pause = PAUSE) {
    clearTimeout(timer)
    const isNewest = turns.next()
    try {
      const answer = await fetchMessages(talk.value)
      if (!isNewest()) return
      take(answer)
      lookLater(PAUSE)
    } catch (failure) {
      if (!isNewest()) return
      if (isLoginGone(failure)) return askForLogin()
      // Such as the last member's, after somebody else's login.
      if (isNoTalk(failure)) return void platform().router.switchTab(MESSAGES)
      if (state.value === 'loading') state.value = 'error'
      lookLater(Math.min(pause * 2, LONGEST_PAUSE))
    }
  }

  onPageLoad((query) => {
    const text = (name: string) => decodedText(query[name] ?? '').trim()
    talk.value = {
      conversation_id: text('conversation_id'),
      user_id: text('user_id'),
      source: sourceIn(query),
    }
    showTitle(text('chat_title'))
  })
  onPageShow(() => {
    isShown = true
    if (!hasKitLogin()) return askForLogin()
    if (state.value === 'guest') state.value = 'loading'
    void look()
  })
  onPageHide(leave)
  onPageUnload(leave)

  /** The next look waits: an answer that crosses with a message would bring it a second time. */
  async function call<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
    rest()
    try {
      return await ask()
    } catch (failure) {
      if (isLoginGone(failure) && isShown) askForLogin()
      throw failure
    } finally {
      lookLater(PAUSE)
    }
  }

  return {
    state,
    title,
    messages,
    /** Under which the same talk is known: its id, and its partner with the thing. */
    names: computed(() => {
      const { conversation_id, user_id, source } = talk.value
      const partner = conversation.value?.partner || user_id
      const item = readConversationItem(conversation.value?.source ?? source)?.id ?? ''
      return [conversation_id, partner && `${partner} ${item}`].filter(Boolean)
    }),
    partnerAvatar: computed(() => conversation.value?.partnerAvatar ?? ''),
    item: computed(() => readTradedItem(conversation.value?.source ?? talk.value.source ?? {})),
    logIn,

    retry() {
      state.value = 'loading'
      void look()
    },

    /** Resolves once it is known what stands here. */
    async catchUp({ anew }: { anew: boolean }) {
      if (anew || !conversation.value) take(await call(() => fetchMessages(talk.value)))
    },
    send: (text: string) => call(() => sendMessage(talk.value, text)),
    add(sent: ChatMessage) {
      messages.value = [...messages.value.filter(({ id }) => id !== sent.id), sent]
    },
  }
}
