import { notes } from '~/config/signals'
import { platform } from '~/platform/current'
import { removeStored } from '~/platform/store'
import { asRecord } from './records'

export const clearRecordedVideoPayload = () => removeStored(notes.videoRecorded.name)

/** Tells the entries of a form apart before the backend knows them. */
export const makeMediaItemId = (prefix = 'id'): string =>
  `${prefix}_${Date.now()}_${Math.random().toString(36).slice(2, 8)}`

/** A closed picker is no failure. Only the phone's own word for it counts. */
export const isCancelError = (error: unknown): boolean =>
  String(asRecord(error).errMsg ?? '').includes('cancel')

const PATIENCE = 45_000

/** The path of a smaller film. The one that was given goes up where that fails or takes too long. */
export async function compressVideoForUpload(path: string): Promise<string> {
  const { media } = platform()
  if (!path || !media.compressVideo) return path
  const options = { quality: 'high', bitrate: 4_194_304, fps: 30, resolution: 1 }
  const late = new Promise<undefined>((done) => setTimeout(done, PATIENCE))
  try {
    const smaller = await Promise.race([media.compressVideo(path, options), late])
    return smaller?.tempFilePath || path
  } catch {
    return path
  }
}
