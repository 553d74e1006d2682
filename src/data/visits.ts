import { communityPage, itemPage, shopItemPage } from '~/common/routes'
import { platform } from '~/platform/current'
import { readStored, writeStored } from '~/platform/store'
import { normalizeUsedSaleScene, type SaleScene } from './usedGoods/scene'
import { asRecord, fields, firstText, isRecord, numberIn, textIn, type LooseRecord } from './values'
import { visitViewer } from './viewer'

export type VisitChannel = 'used' | 'community' | 'mall'

/** What the viewer looked at, and the way back to it. */
export interface VisitEntry {
  channel: VisitChannel
  id: number
  commonId: number
  /** The group's id, for entries of the community. */
  cafeId: number
  /** The same for the same thing within its channel. */
  key: string
  title: string
  desc: string
  cover: string
  price?: number | string
  /** A place, a category or a shop. */
  meta: string
  postType: string
  identity: string
  saleScene: string
  route: string
  /** In milliseconds. */
  viewedAt: number
}

/** Newest first. */
export type VisitHistory = Record<VisitChannel, VisitEntry[]>

const CHANNELS: readonly VisitChannel[] = ['used', 'community', 'mall']
const MOST_ENTRIES = 10
/** A line or two is all that the list of visits shows. */
const LONGEST = 200

function defaultRoute(entry: Omit<VisitEntry, 'route'>): string {
  if (entry.channel === 'community') return communityPage(entry)
  return entry.channel === 'mall' ? shopItemPage(entry.id) : itemPage(entry)
}

/** Reads the records of all pages. None for what has no id, or neither a title nor a picture. */
export function buildVisitEntry(channel: VisitChannel, record: unknown): VisitEntry | undefined {
  if (!CHANNELS.includes(channel)) return undefined
  const text = (...names: string[]) => firstText(...fields(record, ...names))
  const { images, goodsImage, price, goodsPrice } = asRecord(record)

  const id = numberIn(
    record,
    ...['id', 'itemsId', 'items_id', 'goodsId', 'goods_id', 'videoId', 'articleId'],
  )
  const commonId = numberIn(record, 'commonId', 'common_id', 'itemsCommonId', 'items_commonid')
  const cafeId = numberIn(record, 'cafeId', 'c_id')
  const title = text('title', 'goodsName', 'itemsName', 'name')
  const cover = firstText(
    ...[images, goodsImage].map((list) => (Array.isArray(list) ? list[0] : '')),
    ...fields(record, 'cover', 'thumb', 'image', 'imageUrl'),
    ...fields(record, 'goodsImage', 'itemsImage', 'items_image'),
  )
  if (!(id || commonId || cafeId) || !(title || cover)) return undefined

  const paid = price ?? goodsPrice
  const entry = {
    channel,
    id,
    commonId,
    cafeId,
    key: `${channel}:${id || cafeId}:${commonId || cafeId || ''}`,
    title: title.slice(0, LONGEST) || '-',
    desc: text('desc', 'detailText', 'content', 'goodsJingle', 'subtitle').slice(0, LONGEST),
    cover,
    ...((typeof paid === 'number' || typeof paid === 'string') && { price: paid }),
    meta: text('meta', 'regionText', 'place', 'categoryName', 'storeName', 'store', 'cafeName'),
    postType: text('postType', 'type'),
    identity: text('identity'),
    saleScene: text('saleScene'),
    viewedAt: Date.now(),
  }
  return { ...entry, route: text('route') || defaultRoute(entry) }
}

const historyKey = (): string => `quilmar_visit_history_${visitViewer()}`

function readChannel(channel: VisitChannel, list: unknown): VisitEntry[] {
  if (!Array.isArray(list)) return []
  return list.slice(0, MOST_ENTRIES).flatMap((stored: unknown) => {
    const entry = buildVisitEntry(channel, stored)
    return entry ? { ...entry, viewedAt: numberIn(stored, 'viewedAt') } : []
  })
}

export function readVisitHistory(): VisitHistory {
  const stored = asRecord(readStored(historyKey()))
  return {
    used: readChannel('used', stored.used),
    community: readChannel('community', stored.community),
    mall: readChannel('mall', stored.mall),
  }
}

export function writeVisitHistory(history: VisitHistory) {
  writeStored(historyKey(), history)
}

export function recordVisit(channel: VisitChannel, record: unknown): VisitEntry | undefined {
  const entry = buildVisitEntry(channel, record)
  if (!entry) return undefined
  const history = readVisitHistory()
  const others = history[channel].filter(({ key }) => key !== entry.key)
  writeVisitHistory({ ...history, [channel]: [entry, ...others].slice(0, MOST_ENTRIES) })
  return entry
}

const sceneOf = (record: LooseRecord): SaleScene | '' =>
  normalizeUsedSaleScene(
    textIn(record, 'saleScene', 'sale_scene', 'personal_sale_scene') ||
      textIn(record.raw, 'personal_sale_scene') ||
      textIn(record, 'feedType', 'contentType', 'routeType'),
  )

/** The page of a used thing, a car or a flat, from any record of it or its bare id. */
export function usedItemDetailUrl(item: unknown): string {
  const record = isRecord(item) ? item : { id: item }
  const id = numberIn(record, 'id', 'itemsId', 'items_id')
  const commonId = numberIn(record, 'commonId', 'common_id', 'itemsCommonId', 'items_commonid')
  return itemPage({ id: Math.max(id, 0), commonId, scene: sceneOf(record) })
}

/** The one way to that page: it also remembers the visit, as far as the record tells of the item. */
export function openUsedItemDetail(item: unknown): Promise<void> {
  if (isRecord(item)) recordVisit('used', item)
  return platform().router.openPage(usedItemDetailUrl(item))
}
