import { computed, reactive } from 'vue'
import type { ChatMessage } from './calls'

/** Written here, and not with the chat service yet. */
export interface Draft extends ChatMessage {
  failed: boolean
}

/** Sends one message after the other, so that they arrive in their order. */
export function useOutbox(send: (text: string) => Promise<void>) {
  const waiting = reactive(new Map<ChatMessage['id'], Draft>())
  let lastId = 0
  let isSending = false

  async function sendAll() {
    if (isSending) return
    isSending = true
    const next = () => [...waiting.values()].find(({ failed }) => !failed)
    for (let draft = next(); draft; draft = next()) {
      try {
        await send(draft.text)
        waiting.delete(draft.id)
      } catch {
        draft.failed = true
      }
    }
    isSending = false
  }

  return {
    drafts: computed(() => [...waiting.values()]),

    write(text: string) {
      const id = `draft-${++lastId}`
      waiting.set(id, { id, text, time: Date.now(), mine: true, failed: false })
      void sendAll()
    },

    resend(draft: Draft) {
      draft.failed = false
      void sendAll()
    },
  }
}
