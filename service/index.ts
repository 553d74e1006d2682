import { Hono } from 'hono'
import { actions } from './actions'
import { cloudObjects, type CloudRequest } from './cloud'
import { expireKeys } from './members'
import { asFields, langOf, readBody, readRequest, toCall, TooLarge } from './read'
import { serveFile } from './serveFile'
import { DroppedReply, Switches, type NextAnswer } from './switches'
import { inLang, Refusal, type Answer, type Call, type Result } from './wire'
import { createWorld } from './world'

export { DroppedReply }

/** Switches change what everybody sees: a page from elsewhere, open in the same browser, must not. */
function comesFromElsewhere(request: Request): boolean {
  // Callers that send neither header pass, as the tests do. `same-site` is refused here, though
  // the gate for all routes lets it through.
  const site = request.headers.get('sec-fetch-site') ?? 'none'
  const origin = request.headers.get('origin') ?? new URL(request.url).origin
  return !['none', 'same-origin'].includes(site) || origin !== new URL(request.url).origin
}

async function answer(call: Call): Promise<Result> {
  // Own keys only: a path such as `/v1/constructor` would otherwise reach `Object.prototype`.
  const action = Object.hasOwn(actions, call.action) ? actions[call.action] : undefined
  if (!action) {
    console.warn(`[service] unknown action ${call.action}`)
    return { code: 404, data: { error: `unknown action ${call.action}` } }
  }
  if (action.needsMember && !call.member) {
    return { code: 1, login: -1, data: { error: inLang(call, '请先登录', '로그인해 주세요') } }
  }
  try {
    const result = await action.run(call)
    // A Response goes out untouched. `code` stands before the spread, so a result may bring its
    // own.
    return result instanceof Response ? result : { code: 0, ...result }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { code: 1, data: { error: inLang(call, error.zh, error.ko) } }
  }
}

async function answerCloud(action: string, request: CloudRequest): Promise<Answer> {
  const method = Object.hasOwn(cloudObjects, action) ? cloudObjects[action] : undefined
  if (method) return method(request)
  console.warn(`[service] unknown method ${action}`)
  return { errCode: 'no-method', errMsg: `unknown method ${action}` }
}

/** The other end of the wire, with a small neighbourhood in memory. */
export function createService() {
  let world = createWorld()
  const switches = new Switches()
  const app = new Hono()

  app.onError((error) => {
    // Thrown again so that the promise from `fetch` rejects, as with a lost connection, instead of
    // giving a status.
    if (error instanceof DroppedReply) throw error
    if (error instanceof TooLarge) return new Response('', { status: 413 })
    console.error(error)
    return Response.json({ code: 500, data: { error: '服务出错了' } }, { status: 500 })
  })

  // A page from elsewhere may show pictures, but not write. One on another port can be the app itself.
  app.use(async (context, next) => {
    // Has to be registered before the routes, since Hono runs handlers in the order of
    // registration.
    const isForeign = context.req.header('sec-fetch-site') === 'cross-site'
    if (isForeign && !context.req.path.startsWith('/data/'))
      return new Response('', { status: 403 })
    return next()
  })

  app.all('/v1/*', async (context) => {
    const request = context.req.raw
    // `/v1/area/area_list/` gives `area/area_list`, and a bare `/v1/` gives `index/index`.
    const action = context.req.path.replace(/^\/v1\/?|\/$/g, '') || 'index/index'
    const read = await readRequest(request)
    // Recorded before the reply, so a call whose answer is dropped is still in `calls`.
    switches.record(action, request, read.fields)
    return switches.reply(action, 'backend', () => answer(toCall(world, action, request, read)))
  })

  app.post('/cloud/:object/:method', async (context) => {
    const request = context.req.raw
    const action = `${context.req.param('object')}/${context.req.param('method')}`
    // The catch covers the parsing alone: a body that is no JSON counts as undefined, while an
    // error from `readBody` still gets to `onError`.
    const fields = asFields(await (await readBody(request)).json().catch(() => undefined))
    switches.record(action, request, fields)
    const token = (request.headers.get('authorization') ?? '').replace(/^Bearer /, '')
    const { origin } = new URL(request.url)
    const lang = langOf(request)
    return switches.reply(action, 'cloud', () =>
      answerCloud(action, { world, fields, token, lang, origin }),
    )
  })

  app.get('/data/upload/*', (context) => serveFile(world, context.req.raw))

  app.use('/test/*', (context, next) =>
    comesFromElsewhere(context.req.raw)
      ? Promise.resolve(new Response('', { status: 403 }))
      : next(),
  )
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
    // A getter, because a plain property would keep showing the world from before a reset.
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

export type LocalService = ReturnType<typeof createService>
