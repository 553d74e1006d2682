/*
 * Turns backend rows into the entries that lists of favourites show. Goods rows are built on the
 * catalogue's card, with the fields of a favourite laid over it. Liked community rows are built
 * from scratch, with the goods fields left blank, so both kinds fit one item type. The channel of
 * a goods row is decided first, because masking, subtype and the choice of texts depend on it.
 * Both mappers accept values of unknown shape, and dropping rows without an id is left to the
 * callers.
 */
import { localizePlace, pickLocalizedText } from '~/data/bilingual'
import { mallHtmlToText } from '~/data/html'
import { firstMediaRef, resolveUploadUrl } from '~/data/media'
import { maskAccountLikeName, maskMobileName } from '~/data/names'
import {
  asRecord,
  fields,
  firstPresent,
  firstText,
  listFromText,
  numberOrDefault,
  textIn,
  textOf,
  type LooseRecord,
} from '~/data/values'
import { mapMallGoodsCard, type MallGoodsCard } from '../catalogue/card'
import { favoriteChannelOf, usedSubtypeOf, type GoodsChannel } from '../favorites/kinds'
import type { FavoriteSnapshot } from '../favorites/snapshots'

type Channel = GoodsChannel | 'community'

/**
 * An entry of the member's favourites. Those that only this phone knows have no more than their
 * snapshot; liked posts name their target.
 */
export interface FavoriteListItem
  extends
    Omit<FavoriteSnapshot, 'contentType' | 'channel'>,
    Partial<Omit<MallGoodsCard, keyof FavoriteSnapshot>> {
  /**
   * A snapshot knows only the two goods channels, so this pair is left out of the inherited fields
   * and declared again with "community" added.
   */
  contentType: Channel
  channel: Channel
  typeLabel?: string
  // Of posts
  desc?: string
  targetType?: string
  targetId?: number
  identity?: string
  postType?: string
  cafeId?: number
}

export type FavoriteGoodsRow = FavoriteSnapshot & FavoriteListItem & { typeLabel: string }

/** From the backend's list of favourites. */
export function mapFavoriteGoodsRow(source: unknown): FavoriteGoodsRow {
  const row = asRecord(source)
  const card = mapMallGoodsCard(row)
  const text = (...names: string[]) => pickLocalizedText(firstPresent(...fields(row, ...names)))
  const number = (...names: string[]) => numberOrDefault(firstPresent(...fields(row, ...names)))
  const channel = favoriteChannelOf(row)
  // What members write has bars and commas of its own: "iPhone 13|128G".
  const written = channel === 'used' && {
    title: textIn(row, 'items_name'),
    regionText: textIn(row, 'personal_region_text', 'region_text'),
  }
  const kinds = {
    saleScene: firstText(row.personal_sale_scene),
    personalTradeType: firstText(row.personal_trade_type),
  }
  // The row's own names come before the card's. For used things the result is a member's name or
  // region, which is why it is masked below.
  const storeName = text('store_name', 'personal_region_text', 'gc_name') || card.storeName
  // The order of the spreads matters: the card is the base, later fields replace its own, and
  // `written` comes last so that the raw title and region win over the localised ones. For mall
  // goods `written` is false, and spreading false adds nothing.
  return {
    ...card,
    ...kinds,
    contentType: channel,
    channel,
    favoriteId: number('favorite_id', 'fav_id', 'items_id') || card.id,
    favoriteTime: number('fav_time', 'favorite_time'),
    favoriteTimeText: text('fav_time_text', 'favorite_time_text'),
    favoriteSubtype: channel === 'used' ? usedSubtypeOf({ ...row, ...kinds }) : '',
    regionText: text('personal_region_text', 'region_text'),
    storeName: channel === 'used' ? maskMobileName(storeName) : storeName,
    typeLabel: text('gc_name', 'personal_region_text'),
    liked: true,
    ...written,
  }
}

/**
 * Any kind not named here becomes "normal" when the row brings no post type.
 */
const POST_TYPES: Readonly<Record<string, string>> = { meeting: 'group', cafe: 'cafe' }

const CLASSES = ['class_name', 'group_category_name', 'business_category_name']

/**
 * Covers and single images come first, then the first picture of each list. The avatar is last, so
 * it shows only when the entry has no picture of its own.
 */
function pictureOf(row: LooseRecord): string {
  const lists = fields(row, 'images', 'image_list', 'imageList').map(
    (list) => listFromText(list)[0],
  )
  return resolveUploadUrl(
    firstMediaRef(...fields(row, 'cover', 'cover_url', 'image'), ...lists, row.avatar),
  )
}

/** A post, meeting or cafe that the member likes. */
export function mapCommunityLikedRow(source: unknown): FavoriteListItem {
  const row = asRecord(source)
  const text = (...names: string[]) => textOf(firstPresent(...fields(row, ...names)))
  const number = (...names: string[]) => numberOrDefault(firstPresent(...fields(row, ...names)))
  // Example: a row with the kind "theme" and target 12, and nothing else, gets the target type
  // "post", the identity "community_article", the post type "normal" and 12 for each of its ids.
  const kind = text('source_type', 'item_type').trim()
  const isArticle = kind === 'theme'
  const id = number('target_id', 'id', 'post_id')
  const place = localizePlace(text('place'))
  // The first label that isn't empty wins, from the most specific class down to the general
  // category. `storeName` below prefers the place and uses the masked member name only when there
  // is neither a place nor a label.
  const typeLabel =
    pickLocalizedText(text(...CLASSES)) ||
    text('cafe_name') ||
    place ||
    pickLocalizedText(text('category_name'))
  // The zeros and empty texts fill fields that a snapshot requires but a post doesn't have.
  return {
    id,
    itemsId: id,
    favoriteId: id,
    contentType: 'community',
    channel: 'community',
    targetType: text('target_type').trim() || (isArticle ? 'post' : kind) || text('identity'),
    targetId: id,
    identity: text('identity') || (isArticle ? 'community_article' : ''),
    postType: text('post_type') || (POST_TYPES[kind] ?? 'normal'),
    cafeId: number('cafe_id'),
    title: text('title', 'name'),
    desc: mallHtmlToText(text('desc', 'summary', 'content')),
    price: 0,
    marketPrice: 0,
    image: pictureOf(row),
    typeLabel,
    storeName: place || typeLabel || maskAccountLikeName(row.member_name),
    saleScene: '',
    personalTradeType: '',
    favoriteSubtype: '',
    regionText: '',
    favoriteTime: number('favorite_time', 'updated_at', 'sort_time'),
    favoriteTimeText: text('favorite_time_text'),
    liked: true,
    raw: row,
  }
}
