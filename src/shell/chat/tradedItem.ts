import { formatExactAmount } from '~/common/amount'
import { shopItemPage } from '~/common/routes'
import { decodedText } from '~/common/text'
import { resolveTradeStatusLabel } from '~/components/listing/texts'
import { findKind } from '~/config/kinds'
import { readConversationItem } from '~/data/messages/tradedItem'
import type { LooseRecord } from '~/data/values'
import { usedItemDetailUrl } from '~/data/visits'
import { platform } from '~/platform/current'
import type { RouteQuery } from '~/platform/router'
import { t } from '~/texts/translate'
import { readAddress } from '../address'

/** What buyer and seller talk about. */
export interface TradedItem {
  title: string
  cover: string
  price: string
  /** Nothing for what can be had. */
  status: string
  url: string
}

const PREFIX = 'trade_item_'

/** The item's summary in the page's address, as it is kept with the conversation. */
export function sourceIn(query: RouteQuery): LooseRecord | undefined {
  const summary = Object.entries(query).filter(([name]) => name.startsWith(PREFIX))
  if (!summary.length) return undefined
  const fields = summary.map(([name, value]) => [name, decodedText(value)])
  return { type: 'personal_trade_item', ...Object.fromEntries(fields) }
}

export function readTradedItem(source: LooseRecord): TradedItem | undefined {
  const item = readConversationItem(source)
  if (!item?.id) return undefined
  const { id, commonId, saleScene, price, status } = item
  const currency = item.currency || t('index.currency')
  return {
    title: item.title,
    cover: item.cover,
    price: price > 0 ? formatExactAmount(price, { currency }) : '',
    status: resolveTradeStatusLabel(status, findKind(saleScene) ?? 'usedThing'),
    url: saleScene === 'mall' ? shopItemPage(id) : usedItemDetailUrl({ id, commonId, saleScene }),
  }
}

/** Opens the item's page, or goes back to it where the chat was opened from there. */
export async function openTradedItem({ url }: TradedItem) {
  const { router } = platform()
  const item = readAddress(url)
  const below = router.pageStack().at(-2)
  const isBelow = below?.route === item.route && below.query.id === item.query.id
  await (isBelow ? router.back() : router.openPage(url))
}
