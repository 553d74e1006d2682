import { numberIn, textIn, toBool } from '~/data/values'
import { mapMallGoodsCard, type MallGoodsCard } from '../catalogue/card'
import { requestMallApi } from '../request'
import { rowsIn } from '../rows'

/** Goods that the member has looked at. */
export interface ViewedGoods extends MallGoodsCard {
  /** In seconds. */
  viewedAt: number
  viewedText: string
}

const member = { auth: true }

export async function fetchViewedGoods(page = 1) {
  const params = { curpage: page }
  const reply = await requestMallApi('member_itemsbrowse', 'browse_list', params, member)
  const list = rowsIn(reply.data, 'itemsbrowse_list', 'list').map((row): ViewedGoods => ({
    ...mapMallGoodsCard(row),
    viewedAt: numberIn(row, 'browsetime'),
    viewedText: textIn(row, 'browsetime_text', 'browsetime_day'),
  }))
  return { list, hasmore: toBool(reply.hasmore) }
}

export const clearViewedGoods = () =>
  requestMallApi('member_itemsbrowse', 'browse_clearall', {}, member)
