import { asRecord, type LooseRecord } from '~/common/records'
import { platform } from '~/platform/current'

/** Calls a service of the shell's own; a refusal is thrown as it came, with its `errCode`. */
export async function callCloud(
  object: string,
  method: string,
  params: LooseRecord = {},
): Promise<LooseRecord> {
  const answer = asRecord(await platform().cloud.cloudObject?.(object)[method]?.(params))
  if (answer.errCode) throw answer
  return answer
}
