import type { Answer, Result } from './wire'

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
  /** No reply at all: the call never arrives. */
  drop?: boolean
  /** What was asked for is done, but its reply gets lost. */
  lose?: boolean
}

export interface RecordedCall {
  action: string
  method: string
  url: string
  headers: Record<string, string>
  fields: Record<string, unknown>
}

/** Cloud answers have no envelope: their fields stand at the top, and `errCode` marks a failure. */
export type Wire = 'backend' | 'cloud'

export class DroppedReply extends Error {
  constructor() {
    super('The reply was dropped')
  }
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

const failure = (wire: Wire, error: string) =>
  wire === 'cloud' ? { errCode: 'refused', errMsg: error } : { code: 1, data: { error } }

function layOver(value: unknown, fields: Record<string, unknown>): Record<string, unknown> {
  const laid = { ...(value as object | undefined), ...fields }
  return Object.fromEntries(Object.entries(laid).filter(([, field]) => field !== null))
}

function layOverAnswer(wire: Wire, answer: Answer, fields: Record<string, unknown>): Answer {
  if (wire === 'cloud') return layOver(answer, fields)
  return { ...answer, data: layOver(answer.data, fields) }
}

const keptCalls = 1000

/** Remembers the requests, and changes the next answers as a test has planned. */
export class Switches {
  calls: RecordedCall[] = []
  private planned: (NextAnswer & { times: number })[] = []

  plan(next: NextAnswer) {
    this.planned.push({ ...next, times: next.times ?? 1 })
  }

  clear() {
    this.calls = []
    this.planned = []
  }

  record(action: string, request: Request, fields: Record<string, unknown>) {
    const { method, url, headers } = request
    this.calls.push({ action, method, url, headers: Object.fromEntries(headers), fields })
    if (this.calls.length > keptCalls) this.calls.shift()
  }

  async reply(action: string, wire: Wire, run: () => Promise<Result>): Promise<Response> {
    const next = this.take(action)
    if (next?.delay) await wait(next.delay)
    if (next?.drop) throw new DroppedReply()
    const status = next?.status ?? 200
    if (next?.text !== undefined) return new Response(next.text, { status })
    if (next?.error !== undefined) return Response.json(failure(wire, next.error), { status })
    const result = await run()
    if (next?.lose) throw new DroppedReply()
    if (result instanceof Response) return result
    return Response.json(next?.data ? layOverAnswer(wire, result, next.data) : result, { status })
  }

  private take(action: string): NextAnswer | undefined {
    const next = this.planned.find(
      (plan) => plan.times > 0 && (plan.action === '*' || plan.action === action),
    )
    if (next) next.times -= 1
    return next
  }
}
