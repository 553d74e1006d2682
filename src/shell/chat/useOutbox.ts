import { computed, ref, watch } from 'vue'
import { listen } from '~/platform/bus'
import { perPhone, platform } from '~/platform/current'
import type { ChatMessage } from './calls'
import type { useConversation } from './useConversation'

/** Written here, and not seen in its talk yet. */
export interface Draft extends ChatMessage {
  state: 'waiting' | 'sending' | 'sent' | 'failed'
  /** By which names its talk is known. */
  talk: readonly string[]
  /** Set when it is first sent: lines that stood there already, or are other drafts'. */
  others?: Set<ChatMessage['id']>
}

/** What waits outlives its page, but not its member's stay. */
const outbox = perPhone(() => {
  const drafts = ref<Draft[]>([])
  listen(platform().account.logoutEvent, () => (drafts.value = []))
  return { drafts, member: '', lastId: 0 }
})

function ownDrafts() {
  const box = outbox()
  const member = platform().account.currentUser()?.uid
  if (member && member !== box.member) {
    box.member = member
    box.drafts.value = []
  }
  return box.drafts
}

type Conversation = Pick<
  ReturnType<typeof useConversation>,
  'names' | 'messages' | 'catchUp' | 'send' | 'add'
>

/** Sends one message after the other, so that they arrive in their order. */
export function useOutbox({ names, messages, catchUp, send, add }: Conversation) {
  const all = ownDrafts()
  const drafts = computed(() =>
    all.value.filter(({ talk }) => talk.some((name) => names.value.includes(name))),
  )
  const inState = (...states: Draft['state'][]) =>
    drafts.value.filter(({ state }) => states.includes(state))

  /** A line may arrive and its reply get lost: each line of the talk takes away one draft. */
  function settle() {
    for (const draft of [...inState('sent', 'sending'), ...inState('waiting', 'failed')]) {
      const line = messages.value.find(
        ({ id, text, mine }) => mine && text === draft.text && draft.others?.has(id) === false,
      )
      if (!line) continue
      all.value = all.value.filter(({ id }) => id !== draft.id)
      for (const { others } of drafts.value) others?.add(line.id)
    }
  }
  watch(messages, settle)

  async function sendNext(draft: Draft) {
    draft.state = 'sending'
    try {
      // What stands there tells later which lines are new, and whether an earlier try has arrived.
      await catchUp({ anew: Boolean(draft.others) })
      settle()
      if (!ownDrafts().value.some(({ id }) => id === draft.id)) return
      draft.others ??= new Set(messages.value.map(({ id }) => id))
      const sent = await send(draft.text)
      // A number copied from an iPhone's contacts comes back without its invisible marks.
      Object.assign(draft, { state: 'sent', text: sent.text })
      add(sent)
    } catch {
      draft.state = 'failed'
    }
  }

  async function sendAll() {
    // A page that was left may still be sending.
    while (!inState('sending').length) {
      const [next] = inState('waiting')
      if (!next) return
      await sendNext(next)
    }
  }

  return {
    drafts,

    write(text: string) {
      const id = `draft-${++outbox().lastId}`
      const talk = names.value
      ownDrafts().value.push({ id, text, time: Date.now(), mine: true, state: 'waiting', talk })
      void sendAll()
    },

    resend(draft: Draft) {
      draft.state = 'waiting'
      void sendAll()
    },
  }
}
