import { platform } from '~/platform/current'
import type { PromptOptions } from '~/platform/feedback'

/**
 * Asks for a text and sends it. When that fails, the next question with the same key begins with
 * what was typed. `ask` rejects like `send`, answers like it, and with false when nobody answered.
 */
export function usePrompt() {
  const unsent = new Map<string | number, string>()

  return async function ask<T>(
    key: string | number,
    question: PromptOptions,
    send: (typed: string) => Promise<T>,
  ): Promise<T | false> {
    const initial = unsent.get(key) ?? question.initial
    const typed = await platform().feedback.prompt({ ...question, initial })
    if (typed === null) return false
    unsent.set(key, typed)
    const answer = await send(typed)
    unsent.delete(key)
    return answer
  }
}
