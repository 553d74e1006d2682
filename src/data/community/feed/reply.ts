import type { ApiReply } from '~/common/v1Api'
import { asRecord, isRecord, type LooseRecord } from '~/data/values'

/** Some of the hub's replies hold their data one level deeper. */
export function hubData({ data }: ApiReply): LooseRecord {
  const outer = asRecord(data)
  return isRecord(outer.data) ? outer.data : outer
}
