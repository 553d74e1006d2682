import { v1Request } from '~/common/v1Api'
import { asArray, asRecord, type LooseRecord } from './values'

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
