import { networkTimeout } from '~/config/app'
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

type Body = string | URLSearchParams | FormData

function bodyOf({ method, headers, data }: HttpRequest): Body | undefined {
  if (method !== 'POST' || data === undefined) return undefined
  if (typeof data === 'string') return data
  const isJson = Object.entries(headers ?? {}).some(
    ([name, value]) => name.toLowerCase() === 'content-type' && value.includes('json'),
  )
  return isJson ? JSON.stringify(data) : new URLSearchParams(encodeFields(data))
}

/**
 * Answers with the text of any reply. Not by fetch: iPhones end that after a minute of silence, and a
 * server may take longer over a film.
 */
export const send = (
  { url, method = 'GET', headers, timeout = networkTimeout }: Omit<HttpRequest, 'data'>,
  body?: Body,
) =>
  new Promise<{ statusCode: number; data: string }>((resolve, reject) => {
    const call = new XMLHttpRequest()
    call.timeout = timeout
    // Its texts are UTF-8, whatever a server says of them.
    call.overrideMimeType('text/plain;charset=utf-8')
    call.onload = () => resolve({ statusCode: call.status, data: call.responseText })
    call.onerror = call.onabort = () => reject(noReply(false))
    call.ontimeout = () => reject(noReply(true))
    try {
      call.open(method, url)
      for (const [name, value] of Object.entries({ ...inOwnLanguage(), ...headers })) {
        call.setRequestHeader(name, value)
      }
      call.send(body)
    } catch {
      // The browser takes no such address, or no such key in a header.
      reject(noReply(false))
    }
  })

export async function request(options: HttpRequest): Promise<HttpReply> {
  const call = { ...options, url: addressOf(options) }
  const { statusCode, data } = await counted(send(call, bodyOf(options)))
  return { statusCode, data: readReply(data) }
}
