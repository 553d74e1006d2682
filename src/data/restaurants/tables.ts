import { countIn } from '../listing'
import { textsIn } from '../media'
import { asRecord, parseJsonArray, textIn, type LooseRecord } from '../values'

/** A table that guests can book. */
export interface PensionTableLayout {
  id: string
  tableName: string
  capacity: number
  /** "hall", "room", "window", "private", "villa" or "outdoor". */
  seatOption: string
  raw: LooseRecord
}

/** More than any restaurant has: a wrong count must not stop the phone. */
const MOST_TABLES = 500

const idAt = (position: number): string => `table_${position + 1}`

const mapTable = (entry: unknown, position: number): PensionTableLayout => ({
  id: textIn(entry, 'table_id', 'tableId', 'id').trim() || idAt(position),
  tableName: textIn(entry, 'table_name', 'tableName', 'name'),
  capacity: countIn(entry, 'capacity', 'max_guest_count', 'maxGuestCount'),
  seatOption: textIn(entry, 'seat_option', 'seatOption', 'option'),
  raw: asRecord(entry),
})

/** The tables as the host has laid them out, else as many as the listing's counts tell. */
export function buildTableLayouts(layouts: unknown, row: unknown): PensionTableLayout[] {
  const tables = parseJsonArray(layouts)
    .map(mapTable)
    .filter(({ capacity }) => capacity > 0)
  if (tables.length) return tables

  const count = Math.max(1, countIn(row, 'table_count', 'tableCount'))
  const capacity = Math.max(
    1,
    countIn(row, ...['table_capacity', 'tableCapacity', 'max_guest_count', 'maxGuestCount']),
  )
  const seatOptions = textsIn(row, 'seat_options', 'seatOptions')
  return Array.from({ length: Math.min(count, MOST_TABLES) }, (_, position) => ({
    id: idAt(position),
    tableName: '',
    capacity,
    seatOption: seatOptions[position % seatOptions.length] ?? '',
    raw: {},
  }))
}
