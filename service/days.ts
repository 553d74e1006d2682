import { inLang, type Call } from './wire'
import { now } from './world'

export const minutes = 60
export const hours = 60 * minutes
export const days = 24 * hours

/** YYYY-MM-DD hh:mm in local time. */
export const timeText = (seconds: number) =>
  new Date(seconds * 1000).toLocaleString('sv').slice(0, 16)

/** YYYY-MM-DD in local time. */
export const dayText = (seconds: number) => new Date(seconds * 1000).toLocaleDateString('sv')

/** How long ago it was, in the reader's words; the day itself after a week. */
export function shownAge(call: Pick<Call, 'lang'>, seconds: number): string {
  const age = now() - seconds
  const ago = (unit: number, zh: string, ko: string) => {
    const count = Math.floor(age / unit)
    return inLang(call, `${count}${zh}`, `${count}${ko}`)
  }
  if (age < minutes) return inLang(call, '刚刚', '방금')
  if (age < hours) return ago(minutes, '分钟前', '분 전')
  if (age < days) return ago(hours, '小时前', '시간 전')
  if (age < 7 * days) return ago(days, '天前', '일 전')
  const date = new Date(seconds * 1000)
  const [month, day] = [date.getMonth() + 1, date.getDate()]
  return inLang(call, `${month}月${day}日`, `${month}월 ${day}일`)
}
