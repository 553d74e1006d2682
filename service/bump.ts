import { hours } from './days'
import { refuse } from './wire'
import { now } from './world'

/** What its owner can move to the top of its lists. Times are in seconds. */
interface Bumpable {
  addedAt: number
  bumpedAt?: number
}

const interval = 4 * hours

export const sortTime = ({ addedAt, bumpedAt }: Bumpable) => bumpedAt ?? addedAt

export const newestFirst = (one: Bumpable, other: Bumpable) => sortTime(other) - sortTime(one)

export const showBump = (entry: Bumpable) => ({
  bump_time: sortTime(entry),
  sort_time: sortTime(entry),
  next_bump_time: sortTime(entry) + interval,
  bump_interval_seconds: interval,
})

export function moveUp(entry: Bumpable) {
  if (sortTime(entry) + interval > now()) {
    refuse('四小时内只能擦亮一次', '끌어올리기는 네 시간에 한 번만 할 수 있어요')
  }
  entry.bumpedAt = now()
  return showBump(entry)
}
