import type { ApiReply } from '~/common/v1Api'
import {
  fields,
  firstPresent,
  firstSet,
  hasOwnKey,
  numberOrDefault,
  rawField,
  toBool,
  toValueList,
} from '../values'

/** The rows of a list reply: those of the first of these fields, unless the data is the list. */
export const rowsIn = (data: unknown, ...names: string[]): unknown[] =>
  Array.isArray(data) ? data : toValueList(firstSet(...fields(data, ...names)))

/** The same where the data without such a field can also be the list, keyed by id. */
export const keyedRowsIn = (data: unknown, ...names: string[]): unknown[] =>
  names.some((name) => hasOwnKey(data, name)) ? rowsIn(data, ...names) : toValueList(data)

/** Whether more pages follow, and how many there are in all; 0 when the reply doesn't say. */
export const pagingOf = ({ hasmore, pageTotal }: Pick<ApiReply, 'hasmore' | 'pageTotal'>) => ({
  hasmore: toBool(hasmore),
  pageTotal: numberOrDefault(pageTotal),
})

/** How many rows there are in all, as some replies say in their data and some beside it. */
export const countIn = (reply: Pick<ApiReply, 'data' | 'raw'>, names: string[], known: number) =>
  numberOrDefault(
    firstPresent(...fields(reply.data, ...names), ...names.map((name) => rawField(reply, name))),
    known,
  )
