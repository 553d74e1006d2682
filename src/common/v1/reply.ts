import { localizeErrorMessage } from '~/texts/errors'
import { asRecord, type LooseRecord } from '../records'
import { ApiError, isAuthLikePayload, makeAuthRequiredError, makeResponseSnippet } from './errors'

/** Values as the backend sent them: nothing is converted, nothing filled in. */
export interface ApiReply {
  data: unknown
  hasmore: unknown
  pageTotal: unknown
  raw: LooseRecord
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Some servers write warnings around their answer: then the JSON object between them is read. */
export function readBody(body: unknown): unknown {
  if (typeof body !== 'string') return body
  return parseJson(body) ?? parseJson(body.slice(body.indexOf('{'), body.lastIndexOf('}') + 1))
}

/** The reply's code, where 0 means success. A reply without a code counts as a failure. */
export function replyCode(body: LooseRecord): number {
  const { code } = body
  return code == null || code === '' ? 400 : Number(code)
}

/** Reads a reply by its body alone. Its HTTP status counts only where the body can't be read. */
export function parseV1Response(reply: { statusCode?: number; data?: unknown }): ApiReply {
  const body = readBody(reply.data)
  if (typeof body !== 'object' || body === null) {
    throw new ApiError(localizeErrorMessage('Invalid API response'), {
      isParseError: true,
      statusCode: reply.statusCode ?? 0,
      responseData: reply.data ?? null,
      responseSnippet: makeResponseSnippet(reply.data),
    })
  }
  const raw = asRecord(body)
  if (replyCode(raw) !== 0) {
    if (isAuthLikePayload(raw)) throw makeAuthRequiredError(body)
    throw new ApiError(localizeErrorMessage(asRecord(raw.data).error || 'API error'), {
      isApiError: true,
      payload: body,
    })
  }
  return { data: raw.data, hasmore: raw.hasmore, pageTotal: raw.page_total, raw }
}
