import { v1Request } from '../common/v1Api'
import { mediaPathOf } from './media'
import { asArray, asRecord, fields, firstSet, textOf, type LooseRecord } from './values'

/** The texts of the first set field's list, or the addresses of its files, as they were sent. */
export const textsIn = (row: unknown, ...names: string[]): string[] =>
  asArray(firstSet(...fields(row, ...names)))
    .map((entry) => textOf(mediaPathOf(entry)))
    .filter(Boolean)

export interface MemberList<Row> {
  list: Row[]
  /** The whole reply. */
  raw: LooseRecord
}

/** One of the member's own lists: what they offer, have joined, have booked … */
export async function fetchMemberList<Row>(
  controller: string,
  action: string,
  field: string,
  mapRow: (row: unknown) => Row,
  params: LooseRecord = {},
): Promise<MemberList<Row>> {
  const { data, raw } = await v1Request(controller, action, params, { withAuth: true })
  return { list: asArray(asRecord(data)[field]).map((row) => mapRow(row)), raw }
}
