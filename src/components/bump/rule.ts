import { drawingTime } from '~/common/drawingTime'
import type { BumpTiming } from '~/data/listing'
import { numberIn } from '~/data/values'
import { t } from '~/texts/translate'

/** In seconds, for what the backend leaves out. */
const INTERVAL = 4 * 60 * 60

/** Times are in seconds; 0 stands for one that isn't known. */
export interface Bumpable extends BumpTiming {
  updatedAt?: number
  createdAt?: number
}

const secondsNow = (): number => Math.floor(drawingTime() / 1000)

/** How long an entry must wait before it can move up again. */
export function bumpWait(entry: Bumpable): number {
  const { nextBumpTime, lastBumpTime, sortTime, updatedAt, createdAt, bumpIntervalSeconds } = entry
  const last = lastBumpTime || sortTime || updatedAt || createdAt || 0
  const next = nextBumpTime || last + (bumpIntervalSeconds > 0 ? bumpIntervalSeconds : INTERVAL)
  return Math.max(0, next - secondsNow())
}

/** Rounded up, so that nobody comes too early. */
export function formatBumpWait(seconds: number): string {
  const minutes = Math.max(1, Math.ceil(seconds / 60))
  return minutes < 60
    ? minutes + t('mine.myContent.bumpMinuteUnit')
    : Math.ceil(minutes / 60) + t('mine.myContent.bumpHourUnit')
}

/** The entry after a bump. `names` are the reply's two names for the new time, the surer one first. */
export function withBump<Entry extends Bumpable>(
  entry: Entry,
  reply: unknown,
  names: readonly string[],
): Entry {
  const time = names.map((name) => numberIn(reply, name)).find(Boolean) ?? secondsNow()
  return {
    ...entry,
    sortTime: time,
    lastBumpTime: time,
    nextBumpTime: numberIn(reply, 'next_bump_time'),
    bumpIntervalSeconds: numberIn(reply, 'bump_interval_seconds') || entry.bumpIntervalSeconds,
  }
}
