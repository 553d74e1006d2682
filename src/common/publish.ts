import { notes } from '~/config/signals'
import { removeStored } from '~/platform/store'
import { asRecord } from './records'

export const clearRecordedVideoPayload = () => removeStored(notes.videoRecorded.name)

/** Tells the entries of a form apart before the backend knows them. */
export const makeMediaItemId = (prefix = 'id'): string =>
  `${prefix}_${Date.now()}_${Math.random().toString(36).slice(2, 8)}`

/** A closed picker is no failure. Only the phone's own word for it counts. */
export const isCancelError = (error: unknown): boolean =>
  String(asRecord(error).errMsg ?? '').includes('cancel')
