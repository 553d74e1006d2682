import { readdirSync } from 'node:fs'
import { createService, type LocalService } from '../../service'
import { memberState } from '../../service/members'

interface Reply {
  code: number
  data: Record<string, unknown>
  hasmore?: boolean
  page_total?: number
}

const origin = 'http://kelmo.test'

/** Calls the local service as members do, without a phone around it. */
export function createCaller(service = createService()) {
  async function post(path: string, body: object, token = ''): Promise<Record<string, unknown>> {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` }
    const request = { method: 'POST', headers, body: JSON.stringify(body) }
    return (await service.fetch(new Request(origin + path, request))).json()
  }

  const callWith =
    (key?: unknown) =>
    async (action: string, fields: object = {}) =>
      (await post(`/v1/${action}`, { params: fields, key })) as unknown as Reply

  return {
    service,
    guest: callWith(),
    /** A function that calls for this member: `(await as('sora'))('controller/action', {…})`. */
    async as(username: string) {
      const { token } = await post('/cloud/account/login', { username, password: 'kelmo123' })
      const { key } = await post('/cloud/qm-auth-co/syncSession', {}, String(token))
      return callWith(key)
    },
  }
}

/** Some backends end the older keys with each new one. Here it ends those of all members. */
export function keepNewestKey({ world }: LocalService) {
  const { keys } = memberState(world)
  const add = keys.set.bind(keys)
  keys.set = (key, id) => {
    keys.clear()
    return add(key, id)
  }
}

/** The values of one field over a list of the reply. */
export const column = ({ data }: Reply, list: string, field: string): unknown[] =>
  ((data[list] ?? []) as Record<string, unknown>[]).map((row) => row[field])

/** The sample pictures that there are, each by its name. */
export const pictureNames = readdirSync(
  new URL('../../service/files/pictures', import.meta.url),
).map((file) => file.replace('.webp', ''))
