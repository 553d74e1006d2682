import { asRecord, isRecord, type LooseRecord } from '~/common/records'
import type { CallInterceptor, CloudClient, CloudMethod, CloudObject } from '~/platform/cloud'
import type { HttpClient } from '~/platform/http'
import { localizeErrorMessage } from '~/texts/errors'

interface CloudOptions {
  /** Where the cloud objects live, without a trailing slash. */
  base: string
  request: HttpClient['request']
  /** The account login, empty for a guest. */
  token(): string
}

/** A chat asks again by itself. The others wait like any request: a payment may be on its way. */
const patience: Readonly<Record<string, number>> = { chat: 15_000 }

/** Failures are logged: whatever else an answer holds may repeat the password that was sent. */
const failureOf = (failure: unknown) => {
  const { errCode, errMsg, detail } = asRecord(failure)
  return { errCode, errMsg, detail }
}

export function createCloud({ base, request, token }: CloudOptions): CloudClient {
  const interceptors: CallInterceptor[] = []

  async function send(
    object: string,
    method: string,
    params: Record<string, unknown>,
  ): Promise<LooseRecord> {
    const login = token()
    const { statusCode, data } = await request({
      url: `${base}/${object}/${method}`,
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        ...(login && { Authorization: `Bearer ${login}` }),
      },
      data: params,
      timeout: patience[object],
    })
    // A gateway's error page says nothing about the call. Words like "invalid" would log out.
    const answered = isRecord(data) && (statusCode < 400 || (statusCode < 500 && data.errCode))
    if (!answered) throw { errMsg: localizeErrorMessage('Invalid API response') }
    return data
  }

  const callOf =
    (object: string, method: string): CloudMethod =>
    async (params = {}) => {
      const fail = (failure: unknown) => {
        for (const each of interceptors) each.fail?.({ object, method, error: failureOf(failure) })
      }
      for (const each of interceptors) each.before?.({ object, method, params: [params] })
      try {
        const answer = await send(object, method, params)
        if (answer.errCode) fail(answer)
        else for (const each of interceptors) each.success?.()
        return answer
      } catch (error) {
        fail(error)
        throw error
      } finally {
        for (const each of interceptors) each.complete?.()
      }
    }

  return {
    cloudObject: (object) =>
      new Proxy<CloudObject>(
        {},
        {
          // An object with a method "then" would be taken for a promise.
          get: (_target, method) =>
            typeof method === 'string' && method !== 'then' ? callOf(object, method) : undefined,
        },
      ),
    interceptCalls: (interceptor) => void interceptors.push(interceptor),
    // No database stands behind a browser, so it never reports an error.
    onDatabaseError: () => {},
  }
}
