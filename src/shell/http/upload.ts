import { networkTimeouts } from '~/config/app'
import type { HttpClient, HttpUpload } from '~/platform/http'
import { localFile } from '../media/files'
import { withoutPlace } from '../media/withoutPlace'
import { fileGone, noReply } from './failure'
import { encodeFields, inOwnLanguage } from './fields'

function formOf({ formData = {}, name, filePath, fileName }: HttpUpload, file: Blob): FormData {
  const form = new FormData()
  for (const [field, value] of encodeFields(formData)) form.append(field, value)
  form.append(name, file, fileName || filePath.split('/').at(-1))
  return form
}

/** Not fetch: only this request tells how much has gone up. */
const send = (options: HttpUpload, file: Blob): ReturnType<HttpClient['upload']> =>
  new Promise((resolve, reject) => {
    const call = new XMLHttpRequest()
    call.open('POST', options.url)
    call.timeout = options.timeout ?? networkTimeouts.upload
    // The browser writes the content type, which names the boundary between the parts.
    for (const [name, value] of Object.entries({ ...inOwnLanguage(), ...options.headers })) {
      if (name.toLowerCase() !== 'content-type') call.setRequestHeader(name, value)
    }
    call.upload.onprogress = ({ loaded, total }) => options.onProgress?.(total ? loaded / total : 0)
    call.onload = () => resolve({ statusCode: call.status, data: call.responseText })
    call.onerror = () => reject(noReply(false))
    call.ontimeout = () => reject(noReply(true))
    call.send(formOf(options, file))
  })

export const upload: HttpClient['upload'] = async (options) => {
  const file = localFile(options.filePath)
  if (!file) throw fileGone()
  // The phone may have thrown it away meanwhile.
  const sent = await withoutPlace(file).catch(() => {
    throw fileGone()
  })
  return send(options, sent)
}
