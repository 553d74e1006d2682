import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Plugin, ViteDevServer } from 'vite'
import type * as Service from '.'

type Listener = (request: IncomingMessage, response: ServerResponse) => Promise<void>

const served = /^\/(v1|cloud|data|test)(\/|\?|$)/

async function createListener(load: () => Promise<typeof Service>): Promise<Listener> {
  const { getRequestListener } = await import('@hono/node-server')
  const { RESPONSE_ALREADY_SENT } = await import('@hono/node-server/utils/response')
  let module = await load()
  let service = module.createService()
  return getRequestListener(
    async (request, { outgoing }) => {
      const current = await load()
      // An edited service starts afresh.
      if (current !== module) {
        module = current
        service = module.createService()
      }
      try {
        return await service.fetch(request)
      } catch (error) {
        if (!(error instanceof module.DroppedReply)) throw error
        // A connection that closes without a word makes browsers ask again by themselves.
        outgoing.socket?.end('dropped')
        return RESPONSE_ALREADY_SENT
      }
    },
    { overrideGlobalObjects: false },
  )
}

/** Loaded with the first request, so that a build never pays for it. */
function answerWith(load: () => Promise<typeof Service>) {
  let listener: Promise<Listener> | undefined
  return (request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void) => {
    if (!served.test(request.url ?? '')) return next()
    listener ??= createListener(load)
    listener.then((answer) => answer(request, response)).catch(next)
  }
}

async function loadOnce(): Promise<typeof Service> {
  const { tsImport } = await import('tsx/esm/api')
  return tsImport('./index.ts', import.meta.url)
}

/** The local service on the same port as the app, in development and over the built app. */
export function localService(): Plugin {
  return {
    name: 'local-service',
    configureServer(server: ViteDevServer) {
      server.middlewares.use(
        answerWith(async () => (await server.ssrLoadModule('/service/index.ts')) as typeof Service),
      )
    },
    configurePreviewServer(server) {
      const service = loadOnce()
      server.middlewares.use(answerWith(() => service))
    },
  }
}
