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

async function readBody(request: Request, read: ReadRequest) {
  const type = request.headers.get('content-type') ?? ''
  if (type.includes('application/json')) {
    const body: unknown = await request.json().catch(() => ({}))
    if (typeof body !== 'object' || body === null) return
    const { params, ...envelope } = body as Record<string, unknown>
    for (const part of [params, envelope]) {
      for (const [name, value] of Object.entries(part ?? {})) merge(read.fields, name, value)
    }
    return
  }
  if (!/form/.test(type)) return
  for (const [name, value] of await request.formData()) {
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
  if (request.method !== 'GET') await readBody(request, read)
  return read
}

export function toCall(world: World, action: string, request: Request, read: ReadRequest): Call {
  const key = request.headers.get('token') || String(read.fields.key ?? '')
  const lang: Lang = String(read.fields.lang ?? '').startsWith('ko') ? 'ko' : 'zh'
  return {
    world,
    action,
    fields: read.fields,
    lang,
    origin: new URL(request.url).origin,
    key,
    member: memberByKey(world, key),
    file: read.file,
  }
}
