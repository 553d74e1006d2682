import { memberByKey } from './members'
import type { Call, Lang, SentFile } from './wire'
import type { World } from './world'

export interface ReadRequest {
  fields: Record<string, unknown>
  file: SentFile | undefined
}

/** Fields can come twice, in query and envelope: the first value that isn't empty counts. */
function merge(fields: Record<string, unknown>, name: string, value: unknown) {
  const known = fields[name]
  if (known === undefined || known === null || known === '') fields[name] = value
}

/** The record that was sent; anything else counts as none. */
export function asFields(sent: unknown): Record<string, unknown> {
  return typeof sent === 'object' && sent !== null ? { ...sent } : {}
}

/** A file of 100 MB and the fields beside it. */
const largestBody = 105 * 1024 * 1024

export class TooLarge extends Error {}

/** Counts what comes in: a body that is sent in pieces doesn't say how long it is. */
export async function readBody(request: Request): Promise<Response> {
  if (Number(request.headers.get('content-length')) > largestBody) throw new TooLarge()
  const pieces: Uint8Array<ArrayBuffer>[] = []
  let size = 0
  for await (const piece of request.body ?? []) {
    size += piece.length
    if (size > largestBody) throw new TooLarge()
    pieces.push(piece)
  }
  const type = request.headers.get('content-type') ?? ''
  return new Response(new Blob(pieces), { headers: { 'content-type': type } })
}

async function readSent(request: Request, read: ReadRequest) {
  const body = await readBody(request)
  const type = body.headers.get('content-type') ?? ''
  if (type.includes('application/json')) {
    const { params, ...envelope } = asFields(await body.json().catch(() => undefined))
    for (const part of [asFields(params), envelope]) {
      for (const [name, value] of Object.entries(part)) merge(read.fields, name, value)
    }
    return
  }
  if (!/form/.test(type)) return
  const form = await body.formData().catch(() => new FormData())
  for (const [name, value] of form) {
    if (typeof value === 'string') merge(read.fields, name, value)
    else {
      const content = new Uint8Array(await value.arrayBuffer())
      read.file ??= { name: value.name, type: value.type, content }
    }
  }
}

export async function readRequest(request: Request): Promise<ReadRequest> {
  const read: ReadRequest = { fields: {}, file: undefined }
  for (const [name, value] of new URL(request.url).searchParams) merge(read.fields, name, value)
  if (request.method !== 'GET') await readSent(request, read)
  return read
}

/** Here the field `key` names the order of the list. */
const sortedByKey = ['index/index', 'items/items_list']

/** The language that a request names, else that of the phone. */
export const langOf = (request: Request, named?: unknown): Lang =>
  String(named || request.headers.get('accept-language')).startsWith('ko') ? 'ko' : 'zh'

export function toCall(world: World, action: string, request: Request, read: ReadRequest): Call {
  const sentKey = sortedByKey.includes(action) ? '' : read.fields.key
  const key = request.headers.get('token') || String(sentKey ?? '')
  return {
    world,
    action,
    fields: read.fields,
    lang: langOf(request, read.fields.lang),
    origin: new URL(request.url).origin,
    key,
    member: memberByKey(world, key),
    file: read.file,
  }
}
