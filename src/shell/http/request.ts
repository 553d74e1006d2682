import { networkTimeouts } from '~/config/app'
import type { HttpReply, HttpRequest } from '~/platform/http'
import { noReply } from './failure'
import { encodeFields, inOwnLanguage } from './fields'
import { counted } from './quiet'
import { readReply } from './reply'

function addressOf({ url, method, data }: HttpRequest): string {
  if (method === 'POST' || !data) return url
  const query = typeof data === 'string' ? data : new URLSearchParams(encodeFields(data)).toString()
  // Nothing is merged: a name may stand in the address already and come a second time.
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url
}

function bodyOf({ method, headers, data }: HttpRequest): BodyInit | undefined {
  if (method !== 'POST' || data === undefined) return undefined
  if (typeof data === 'string') return data
  const type = new Headers(headers).get('content-type') ?? ''
  return type.includes('json') ? JSON.stringify(data) : new URLSearchParams(encodeFields(data))
}

async function send(options: HttpRequest): Promise<HttpReply> {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), options.timeout ?? networkTimeouts.request)
  try {
    const reply = await fetch(addressOf(options), {
      method: options.method ?? 'GET',
      headers: { ...inOwnLanguage(), ...options.headers },
      body: bodyOf(options),
      signal: abort.signal,
    })
    return { statusCode: reply.status, data: readReply(await reply.text()) }
  } catch {
    throw noReply(abort.signal.aborted)
  } finally {
    clearTimeout(timer)
  }
}

export const request = (options: HttpRequest): Promise<HttpReply> => counted(send(options))
