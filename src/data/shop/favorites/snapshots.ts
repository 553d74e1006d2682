/*
 * Keeps a small copy of each favourite on the phone, so that lists can show it without the
 * backend. Records of various shapes are reduced to one form and stored by item id under a key of
 * the member. Each change reads all entries, alters one and writes the whole record back. Stored
 * entries pass through the same builder again when they are listed, and the merge then lays
 * backend rows over them.
 */
import { firstMediaRef, resolveUploadUrl } from '~/data/media'
import {
  asRecord,
  fields,
  firstPresent,
  firstSet,
  firstText,
  idKey,
  listFromText,
  numberOrDefault,
  parseAmount,
  recordIn,
  textIn,
  type LooseRecord,
} from '~/data/values'
import { maskMobileName } from '~/data/names'
import { keptUnder } from '~/data/ownStore'
import { favoriteOwners } from '~/data/viewer'
import { favoriteChannelOf, usedSubtypeOf, type GoodsChannel, type UsedSubtype } from './kinds'

/** What a list of favourites needs to show an item and to open it again. */
export interface FavoriteSnapshot {
  id: number
  itemsId: number
  /**
   * A snapshot made here holds the item's id in this field, since the favourite's own number isn't
   * known. A backend row replaces it in the merge.
   */
  favoriteId: number
  contentType: GoodsChannel
  channel: GoodsChannel
  title: string
  price: number
  marketPrice: number
  image: string
  storeName: string
  saleScene: string
  personalTradeType: string
  /** Empty for goods of the shop. */
  favoriteSubtype: UsedSubtype | ''
  regionText: string
  /** In seconds. */
  favoriteTime: number
  favoriteTimeText: string
  liked: boolean
}

/**
 * The order is the order of preference. These are names on the record itself; `ROW_PICTURES` has
 * those of the raw row beneath it.
 */
const RECORD_PICTURES = [
  'image',
  'imageUrl',
  'items_image_url',
  'itemsImageUrl',
  'itemsImage',
  'items_thumb',
  'thumb',
  'cover',
  'coverUrl',
  'coverImage',
  'cover_image',
  'pic',
]
const ROW_PICTURES = ['items_image_url', 'image_url', 'image', 'items_thumb', 'thumb', 'cover']

const pictureOf = (record: unknown, row: LooseRecord): string =>
  firstMediaRef(
    ...fields(record, ...RECORD_PICTURES),
    listFromText(asRecord(record).images)[0],
    ...fields(row, ...ROW_PICTURES),
    listFromText(row.images)[0],
    listFromText(row.items_image)[0],
  )

/**
 * Whole seconds, the unit of `favoriteTime`, where `Date.now()` gives milliseconds.
 */
const now = () => Math.floor(Date.now() / 1000)

/** From any card, detail or stored entry. Without an id there is nothing to keep. */
function buildFavoriteSnapshot(itemsId: unknown, record: unknown): FavoriteSnapshot | undefined {
  const known = asRecord(record)
  const row = asRecord(known.raw)
  // The id passed in goes before those of the record. Stored entries come without one and are
  // known by their own.
  const ids = fields(known, 'id', 'itemsId', 'items_id')
  const id = numberOrDefault(firstPresent(itemsId, ...ids, row.items_id))
  if (!id) return undefined

  const channel = favoriteChannelOf(record)
  // The plain price is preferred, on the record and then on its row; promotion prices serve only
  // when neither has one.
  const price = parseAmount(
    firstPresent(
      ...fields(known, 'price', 'items_price'),
      row.items_price,
      known.items_promotion_price,
      row.items_promotion_price,
    ),
  )
  const marketPrice = firstPresent(
    ...fields(known, 'marketPrice', 'items_marketprice'),
    row.items_marketprice,
  )
  const storeName = firstText(
    ...fields(known, 'storeName', 'store_name', 'store', 'sellerName'),
    recordIn(known, 'seller').name,
    recordIn(row, 'store_info').store_name,
    row.store_name,
  )
  // The field names written here must stay among those read above, because stored entries are
  // built anew from them. The stored `favoriteTime` is taken over in the same way, and the current
  // time is used only for an item that has none yet.
  return {
    id,
    itemsId: id,
    favoriteId: id,
    contentType: channel,
    channel,
    title: firstText(
      ...fields(known, 'title', 'name', 'itemsName', 'items_name'),
      ...fields(row, 'items_name', 'name'),
    ),
    price,
    marketPrice: parseAmount(marketPrice, price),
    image: resolveUploadUrl(pictureOf(record, row)),
    storeName: channel === 'used' ? maskMobileName(storeName) : storeName,
    saleScene: firstText(
      ...fields(known, 'saleScene', 'personalSaleScene', 'personal_sale_scene'),
      row.personal_sale_scene,
    ),
    personalTradeType: firstText(
      ...fields(known, 'personalTradeType', 'tradeType', 'personal_trade_type'),
      row.personal_trade_type,
    ),
    favoriteSubtype: channel === 'used' ? usedSubtypeOf(record) : '',
    regionText: firstText(
      ...fields(known, 'regionText', 'personal_region_text'),
      row.personal_region_text,
    ),
    favoriteTime: numberOrDefault(firstSet(known.favoriteTime, now())),
    favoriteTimeText: textIn(known, 'favoriteTimeText'),
    liked: true,
  }
}

/**
 * The owner's name follows this prefix, as in "MALL_FAVORITE_SNAPSHOTS_member_105". Entries
 * already on phones lie under such keys, so a changed prefix would no longer find them.
 */
const SNAPSHOTS = 'MALL_FAVORITE_SNAPSHOTS_'
const DEFAULT_FAVORITE_SNAPSHOT_KEY = 'DEFAULT_FAVORITE_SNAPSHOT_KEY'

/** The member's own key first, then those under which entries lie from before the member was known. */
const snapshotKeys = (): string[] => [
  ...favoriteOwners().map((owner) => SNAPSHOTS + owner),
  DEFAULT_FAVORITE_SNAPSHOT_KEY,
]

/**
 * Gets the function and not its result, because the owner changes when another member logs in.
 */
const store = keptUnder(snapshotKeys)

/** By item id. */
export const readFavoriteSnapshots = (): LooseRecord =>
  Object.assign({}, ...store.read().map(asRecord))

function writeFavoriteSnapshots(snapshots: LooseRecord) {
  // An empty record isn't stored; the key goes away with the last entry.
  if (Object.keys(snapshots).length === 0) store.clear()
  else store.write(snapshots)
}

/** Keeps a snapshot of the item that `record` shows. */
export function keepFavoriteSnapshot(itemsId: unknown, record: unknown) {
  const snapshot = buildFavoriteSnapshot(itemsId, record)
  // The entries read may come from older keys as well, so this write also carries them along. An
  // earlier snapshot of the same item is replaced.
  if (snapshot) writeFavoriteSnapshots({ ...readFavoriteSnapshots(), [snapshot.id]: snapshot })
}

export function dropFavoriteSnapshot(itemsId: unknown) {
  const { [idKey(itemsId)]: dropped, ...others } = readFavoriteSnapshots()
  // Nothing is written when the item wasn't there.
  if (dropped !== undefined) writeFavoriteSnapshots(others)
}

/** In the order of their ids. */
export const listFavoriteSnapshots = (): FavoriteSnapshot[] =>
  Object.values(readFavoriteSnapshots())
    .flatMap((entry) => buildFavoriteSnapshot(undefined, entry) ?? [])
    .sort((one, other) => one.id - other.id)

/** The backend's rows and the phone's own snapshots as one list, the latest favourite first. */
export function mergeWithFavoriteSnapshots<Row extends FavoriteSnapshot>(
  rows: readonly Row[],
): (Row | FavoriteSnapshot)[] {
  // Snapshots go in first, so those that no row matches remain in the list.
  const merged = new Map<number, Row | FavoriteSnapshot>(
    listFavoriteSnapshots().map((snapshot) => [snapshot.id, snapshot]),
  )
  for (const row of rows) {
    const snapshot = merged.get(row.id)
    // The row wins field by field, except that an empty time or time text doesn't wipe out the
    // snapshot's: a row with time 0 over a snapshot from 500 keeps 500. Rows that share an id end
    // up as one entry.
    merged.set(row.id, {
      ...snapshot,
      ...row,
      favoriteTime: row.favoriteTime || (snapshot?.favoriteTime ?? 0),
      favoriteTimeText: row.favoriteTimeText || (snapshot?.favoriteTimeText ?? ''),
      liked: true,
    })
  }
  // Equal times are settled by the lower id, which keeps the order the same from call to call.
  return [...merged.values()].sort(
    (one, other) => other.favoriteTime - one.favoriteTime || one.id - other.id,
  )
}
