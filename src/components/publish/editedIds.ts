import type { RouteQuery } from '~/platform/router'

const numberOf = (text: string | undefined) => Number(text) || 0

/** What the address of a form says of the thing that is edited. */
export const editedIds = (query: RouteQuery) => ({
  itemsId: numberOf(query.items_id || query.itemsId),
  commonId: numberOf(query.items_commonid || query.itemsCommonId || query.common_id),
})
