import { dayText } from '~/common/dates'
import type { PensionCalendarDay, PensionDetail } from '~/data/restaurants/listing'
import type { PensionMenu } from '~/data/restaurants/menus'
import type { PensionTableLayout } from '~/data/restaurants/tables'
import { t } from '~/texts/translate'

/** What the guest has chosen so far; empty texts for what is still open. */
export interface TableChoice {
  /** YYYY-MM-DD */
  date: string
  /** HH:MM */
  time: string
  tableId: string
  guests: number
}

type Tables = Pick<PensionDetail, 'tableLayouts' | 'calendarDays' | 'maxGuestCount'>

const findDay = ({ calendarDays }: Tables, date: string) =>
  calendarDays.find((day) => day.date === date)

export const findTable = ({ tableLayouts }: Tables, tableId: string) =>
  tableLayouts.find(({ id }) => id === tableId)

/** Whether a table is taken at the chosen time. Some days tell of times alone, for every table. */
export function isTaken(detail: Tables, { date, time }: TableChoice, tableId: string): boolean {
  const day = findDay(detail, date)
  if (!day || !time) return false
  const tellsTables = tableId && Object.keys(day.bookedTableTimes).length > 0
  const times = tellsTables ? (day.bookedTableTimes[tableId] ?? []) : day.bookedTimes
  return times.includes(time)
}

/** How many the table seats; without one, how many the largest does. */
export const seatsAt = (detail: Tables, tableId: string): number =>
  findTable(detail, tableId)?.capacity || detail.maxGuestCount || 1

/**
 * The table that the choice can have: its own while that is free, else the first that seats them
 * all, else the first free one.
 */
export function freeTable(detail: Tables, choice: TableChoice): PensionTableLayout | undefined {
  const free = detail.tableLayouts.filter(({ id }) => !isTaken(detail, choice, id))
  return (
    free.find(({ id }) => id === choice.tableId) ??
    free.find(({ capacity }) => capacity >= choice.guests) ??
    free[0]
  )
}

/** Whether the choice has to look for another time: its table is taken then, or, without one, all are. */
export const isTimeTaken = (detail: Tables, choice: TableChoice): boolean =>
  choice.tableId ? isTaken(detail, choice, choice.tableId) : !freeTable(detail, choice)

/** Why nobody can book on a day; empty for an open one. */
export function closedText({ dayState }: PensionCalendarDay): string {
  if (dayState === 'blocked') return t('pension.detail.dayBlocked')
  return dayState === 'booked' ? t('pension.detail.dayBooked') : ''
}

/** What stands against the choice: its field, and why. */
export function findClash(
  detail: Tables,
  choice: TableChoice,
): [field: string, text: string] | undefined {
  const day = findDay(detail, choice.date)
  const closed = day && closedText(day)
  if (closed) return ['date', closed]
  const isBooked = isTaken(detail, choice, choice.tableId)
  return isBooked ? ['time', t('pension.detail.timeBooked')] : undefined
}

/** From today on. */
export const comingDays = ({ calendarDays }: Tables, now = Date.now()): PensionCalendarDay[] =>
  calendarDays.filter(({ date }) => date >= dayText(now))

const menuKey = ({ menuName }: PensionMenu, place: number): string => `${place}_${menuName}`

export const keyedMenus = ({ packageMenus }: Pick<PensionDetail, 'packageMenus'>) =>
  packageMenus.map((menu, place) => ({ key: menuKey(menu, place), menu }))

/** "大厅", "窗边" …; hosts can have words of their own. */
export function seatText(seatOption: string, without: string): string {
  const key = `pension.detail.seats.${seatOption}`
  const text = t(key)
  return seatOption.trim() ? (text === key ? seatOption : text) : without
}

export const tableName = ({ tableName: name }: PensionTableLayout, place: number): string =>
  name || t('pension.detail.tableDefaultName', { index: place + 1 })
