/*
 * Posts a picked file as a form: its path leads to the file in memory, withoutPlace prepares that,
 * and the other fields go along. A path without a file, or one that can't be prepared, rejects
 * with fileGone before anything is sent.
 */
import type { HttpClient, HttpUpload } from '~/platform/http'
import { localFile } from '../media/files'
import { withoutPlace } from '../media/withoutPlace'
import { fileGone } from './failure'
import { encodeFields } from './fields'
import { send } from './request'

function formOf({ formData = {}, name, filePath, fileName }: HttpUpload, file: Blob): FormData {
  const form = new FormData()
  for (const [field, value] of encodeFields(formData)) form.append(field, value)
  form.append(name, file, fileName || filePath.split('/').at(-1))
  return form
}

export const upload: HttpClient['upload'] = async (options) => {
  const file = localFile(options.filePath)
  if (!file) throw fileGone()
  // The phone may have thrown it away meanwhile.
  const sent = await withoutPlace(file).catch(() => {
    throw fileGone()
  })
  // Goes past request(), so the reply stays unparsed text and whenQuiet doesn't count the call.
  return send({ ...options, method: 'POST' }, formOf(options, sent))
}
