import { Hono } from 'hono'
import { actions } from './actions'
import { cloudObjects } from './cloud'
import { serveFile } from './serveFile'
import { expireKeys } from './members'
import { readRequest, toCall } from './read'
import { layOver, Switches, type NextAnswer } from './switches'
import { Refusal, type Answer, type Call } from './wire'
import { createWorld } from './world'

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

async function answer(call: Call): Promise<Answer & { code: number }> {
  const action = actions[call.action]
  if (!action) {
    console.warn(`[service] unknown action ${call.action}`)
    return { code: 404, data: { error: `unknown action ${call.action}` } }
  }
  if (action.needsMember && !call.member) {
    return { code: 1, login: -1, data: { error: call.lang === 'ko' ? '로그인해 주세요' : '请先登录' } }
  }
  try {
    return { code: 0, ...(await action.run(call)) }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { code: 1, data: { error: call.lang === 'ko' ? error.ko : error.zh } }
  }
}

/** The other end of the wire, with a small neighbourhood in memory. */
export function createService() {
  let world = createWorld()
  const switches = new Switches()
  const app = new Hono()

  /** Runs one call with whatever a test has planned for it. */
  async function reply(action: string, request: Request, run: () => Promise<Answer>) {
    const next = switches.take(action)
    if (next?.delay) await wait(next.delay)
    // The browser sees an answer that breaks off; in process the request itself fails.
    if (next?.drop) throw new DroppedReply()
    if (next?.text !== undefined) return new Response(next.text, { status: next.status ?? 200 })
    if (next?.error !== undefined) {
      return Response.json({ code: 1, data: { error: next.error } }, { status: next.status ?? 200 })
    }
    return Response.json(layOver(await run(), next?.data), { status: next?.status ?? 200 })
  }

  app.all('/v1/*', async (context) => {
    const request = context.req.raw
    const path = new URL(request.url).pathname.replace(/^\/v1\/?/, '').replace(/\/$/, '')
    const action = decodeURIComponent(path) || 'index/index'
    const read = await readRequest(request)
    switches.calls.push({
      action,
      method: request.method,
      url: request.url,
      headers: Object.fromEntries(request.headers),
      fields: read.fields,
    })
    // A document asked for as a page is a page, not an envelope.
    if (action.startsWith('document/') && read.fields.format) {
      const { documentPage } = await import('./documents')
      return context.html(documentPage(toCall(world, action, request, read)))
    }
    return reply(action, request, () => answer(toCall(world, action, request, read)))
  })

  app.post('/cloud/:object/:method', async (context) => {
    const request = context.req.raw
    const action = `${context.req.param('object')}/${context.req.param('method')}`
    const params: unknown = await request.json().catch(() => ({}))
    const fields = typeof params === 'object' && params ? (params as Record<string, unknown>) : {}
    switches.calls.push({
      action,
      method: 'CLOUD',
      url: request.url,
      headers: Object.fromEntries(request.headers),
      fields,
    })
    const token = (request.headers.get('authorization') ?? '').replace(/^Bearer /, '')
    return reply(action, request, async () => {
      const method = cloudObjects[action]
      if (!method) return { errCode: 'not-found', errMsg: `unknown method ${action}` }
      return method({ world, fields, token, origin: new URL(request.url).origin })
    })
  })

  app.get('/data/upload/*', (context) => serveFile(world, context.req.raw))

  app.post('/test/next', async (context) => {
    switches.plan((await context.req.json()) as NextAnswer)
    return context.json({})
  })
  app.post('/test/expire', (context) => {
    expireKeys(world)
    return context.json({})
  })
  app.post('/test/reset', (context) => {
    reset()
    return context.json({})
  })
  app.get('/test/calls', (context) => context.json(switches.calls))

  function reset() {
    world = createWorld()
    switches.clear()
  }

  return {
    fetch: async (request: Request): Promise<Response> => app.fetch(request),
    get world() {
      return world
    },
    get calls() {
      return switches.calls
    },
    next: (next: NextAnswer) => switches.plan(next),
    expire: () => expireKeys(world),
    reset,
  }
}

export class DroppedReply extends Error {
  constructor() {
    super('The reply was dropped')
  }
}

export type LocalService = ReturnType<typeof createService>
