/*
 * Uploads a local file to a backend action and reads the answer. `v1Upload` fixes the bases and
 * the kind of file once; its inner `send` builds the form for one key and asks the bases in turn.
 * For a member call `withMemberKey` runs `send`, and runs it again with a new key if the first one
 * was refused. The details of an error steer this: `originalError` lets the next base be asked,
 * while `isApiError` with its payload can lead to a new key.
 */
import { platform } from '~/platform/current'
import { asRecord, type LooseRecord } from './records'
import { getApiKey } from './memberSession'
import { apiBaseList, buildV1Url } from './v1/address'
import { tryBases } from './v1/bases'
import { buildRequestEnvelope, type Params } from './v1/envelope'
import { ApiError, makeRequestError } from './v1/errors'
import { readBody, replyCode } from './v1/reply'
import {
  fileFields,
  uploadKind,
  uploadKindOf,
  uploadStatusMessage,
  type UploadFileOptions,
} from './v1/uploadFile'
import { withMemberKey } from './v1Api'

export interface UploadOptions extends UploadFileOptions {
  withAuth?: boolean
  timeout?: number
  headers?: Readonly<Record<string, string>>
  /** Name of the multipart field that carries the file. */
  fileField?: string
}

export interface UploadReply {
  data: unknown
  raw: LooseRecord
}

/** The server's own words pass as they came. */
function parseUploadReply(body: string, requestUrl: string): UploadReply {
  // A blank body becomes `{}`, which has no code: that is a refusal and not an unreadable reply,
  // so no second base gets the file.
  const parsed = readBody(body.trim() || '{}')
  if (parsed === undefined) {
    const failure = new ApiError('Invalid API response', { isParseError: true, responseData: body })
    // The wrapping sets `originalError`, without which `tryBases` would stop here.
    throw makeRequestError(failure, requestUrl)
  }
  const raw = asRecord(parsed)
  if (replyCode(raw) !== 0) {
    const message = String(asRecord(raw.data).error || 'upload failed')
    throw new ApiError(message, { isApiError: true, payload: parsed, requestUrl })
  }
  return { data: raw.data, raw }
}

/** Sends one local file to a backend action. Rejects with an `ApiError`. */
export async function v1Upload(
  controller: string,
  action: string,
  filePath: string,
  params: Params = {},
  options: UploadOptions = {},
): Promise<UploadReply> {
  const { withAuth = false, headers } = options
  const bases = apiBaseList()
  const kind = uploadKind(controller, action, options.uploadType)

  function send(key: string): Promise<UploadReply> {
    // Made once for each key, so the bases asked in turn get the same fields, a generated file
    // name included. `fileFields` comes last and replaces fields of the same name.
    const formData = {
      ...buildRequestEnvelope(params, withAuth, key),
      ...fileFields(kind, filePath, params, options),
    }
    // Without `withAuth` the envelope adds no key, but a stored one still goes out as the `token`
    // header unless `params` names another.
    const token = String(formData.key || getApiKey())

    return tryBases(bases, async (base) => {
      const url = buildV1Url(base, controller, action)
      const reply = await platform()
        .http.upload({
          url,
          filePath,
          name: options.fileField || 'file',
          fileName: String(formData.upload_file_name || ''),
          formData,
          headers: token ? { ...headers, token } : { ...headers },
          timeout: options.timeout ?? (kind === 'video' ? 180000 : 60000),
        })
        .catch((failure: unknown) => {
          throw makeRequestError(failure, url)
        })
      const { statusCode, data: body } = reply
      // A status of 0, or none, is no refusal here: the body alone decides then.
      const isRefused = statusCode && (statusCode < 200 || statusCode > 299)
      // What has a code is the backend's own answer. Anything else comes from a gateway before it.
      if (isRefused && (statusCode === 413 || asRecord(readBody(body)).code == null)) {
        const message = uploadStatusMessage(statusCode, body, uploadKindOf(controller, action))
        // With neither `originalError` nor `isApiError` this ends the upload: no other base is
        // asked, and the key is not renewed.
        throw new ApiError(message, { requestUrl: url, statusCode, responseData: body || null })
      }
      return parseUploadReply(body, url)
    })
  }

  return withAuth ? withMemberKey(send) : send('')
}
