/*
 * Turns the app's requests into standard Request objects and hands them to the local service's
 * fetch, with no network in between. Plain requests and uploads both pass through one sender,
 * which is also given out for callers that build their own Request.
 */
import type { LocalService } from '../../service'
import { getCurrentLocale } from '~/texts/locale'
import type { HttpReply, HttpRequest, HttpUpload } from '~/platform/http'

/**
 * Text that is not JSON, an empty reply included, comes back as it is.
 */
function parseBody(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/**
 * null counts as an object here and becomes "null"; [1, 2] becomes "[1,2]".
 */
const asText = (value: unknown) =>
  typeof value === 'object' ? JSON.stringify(value) : String(value)

/**
 * Only undefined is left out: { a: 1, b: undefined, c: null } is sent as a=1&c=null.
 */
function asForm(data: Record<string, unknown>): URLSearchParams {
  const sent = Object.entries(data).filter(([, value]) => value !== undefined)
  return new URLSearchParams(sent.map(([name, value]) => [name, asText(value)]))
}

const language = () => ({ 'Accept-Language': getCurrentLocale() })

/** Requests as a phone sends them, straight into the local service. */
export function createTestHttp(service: LocalService) {
  async function send(request: Request): Promise<Response> {
    try {
      return await service.fetch(request)
    } catch {
      // Only a fetch that throws ends up here; a reply with an error status is returned like any
      // other.
      throw { errMsg: 'request:fail' }
    }
  }

  async function request(options: HttpRequest): Promise<HttpReply> {
    const { method = 'GET', headers = {}, data } = options
    const url = new URL(options.url)
    let body: string | undefined
    // A GET cannot carry a body, so its data joins whatever query the address already has.
    if (method === 'GET') {
      if (data && typeof data !== 'string') {
        for (const [name, value] of asForm(data)) url.searchParams.append(name, value)
      }
    } else if (typeof data === 'string' || data === undefined) body = data
    else {
      const type = headers['Content-Type'] ?? headers['content-type'] ?? ''
      body = type.includes('json') ? JSON.stringify(data) : asForm(data).toString()
    }
    const reply = await send(
      new Request(url, { method, headers: { ...language(), ...headers }, body }),
    )
    return { statusCode: reply.status, data: parseBody(await reply.text()) }
  }

  async function upload(options: HttpUpload) {
    const form = new FormData()
    for (const [name, value] of Object.entries(options.formData ?? {})) {
      if (value !== undefined) form.append(name, asText(value))
    }
    // 'album/cat.jpg' gives 'cat.jpg'; a path that ends in a slash gives 'file'.
    const fileName = options.fileName || options.filePath.split('/').at(-1) || 'file'
    // The service looks how a photo begins.
    form.append(options.name, new File(['GIF89a'], fileName))
    const reply = await send(
      new Request(options.url, {
        method: 'POST',
        headers: { ...language(), ...options.headers },
        body: form,
      }),
    )
    // The text stays unparsed here, unlike in a plain request.
    return { statusCode: reply.status, data: await reply.text() }
  }

  return { send, request, upload }
}
