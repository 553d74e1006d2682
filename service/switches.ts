import type { Answer } from './wire'

/** What a test wants of the next answers. */
export interface NextAnswer {
  /** "controller/action", or "*" for any. */
  action: string
  times?: number
  delay?: number
  /** HTTP status, such as 413 or 502. */
  status?: number
  /** The raw body instead of an answer. */
  text?: string
  /** A refusal with this text. */
  error?: string
  /** Fields laid over `data`; null removes one. */
  data?: Record<string, unknown>
  /** No reply at all. */
  drop?: boolean
}

export interface RecordedCall {
  action: string
  method: string
  url: string
  headers: Record<string, string>
  fields: Record<string, unknown>
}

export class Switches {
  calls: RecordedCall[] = []
  private planned: (NextAnswer & { times: number })[] = []

  plan(next: NextAnswer) {
    this.planned.push({ ...next, times: next.times ?? 1 })
  }

  take(action: string): NextAnswer | undefined {
    const next = this.planned.find(
      (plan) => plan.times > 0 && (plan.action === '*' || plan.action === action),
    )
    if (next) next.times -= 1
    return next
  }

  clear() {
    this.calls = []
    this.planned = []
  }
}

export function layOver(answer: Answer, data: Record<string, unknown> | undefined): Answer {
  if (!data || typeof answer.data !== 'object' || answer.data === null) return answer
  const laid = { ...answer.data, ...data }
  const kept = Object.entries(laid).filter(([, value]) => value !== null)
  return { ...answer, data: Object.fromEntries(kept) }
}
