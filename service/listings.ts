/*
 * Holds what the different kinds of listing share, from finding one to showing it. A call's fields
 * choose rows through wanted, findListing or findOwn, and the show functions turn a listing into
 * parts of a reply that showRow and showDetail put together. The functions are generic over the
 * row, so a caller gets its own richer type back. A listing has no status here: callers decide
 * which rows are public and whether one is open. What cannot be done ends in refuse, which the
 * code after it expects not to return.
 */
import { moveUp, newestFirst, showBump, sortTime } from './bump'
import { favoriteCount, isFavorite } from './favorites'
import { pictureUrl, videoUrl } from './files'
import type { Item } from './items'
import { memberById, type Member } from './members'
import { liesIn } from './regions'
import { matchesContentLang, number, refuse, text, type Call } from './wire'
import type { World } from './world'

/** What restaurants, produce and lessons have in common. */
export interface Listing {
  id: number
  /**
   * The member_id of the owner, never their store_id; ownership checks and the contact go by it.
   */
  ownerId: number
  title: string
  /** One line under the title. */
  subtitle: string
  body: string
  /** City and district, in Chinese. */
  region: string
  address: string
  contact?: Contact
  /** Names of pictures, the cover first. */
  pictures: string[]
  /** A file name. */
  video?: string
  /**
   * Also stands in as updated_at for a listing without editedAt.
   */
  addedAt: number
  editedAt?: number
  bumpedAt?: number
  views: number
}

export interface Contact {
  name: string
  mobile: string
}

/**
 * A second number for the same listing, shifted by a fixed amount: 3001 becomes 43001. findListing
 * compares against it, so both must keep using this function.
 */
const commonId = (listing: Listing) => listing.id + 40_000

/**
 * The part of an Item that follows from any listing. Kind, status, price and whether it is listed
 * are left for the caller to add, which is why this is checked against a Partial.
 */
export const asItem = (listing: Listing) =>
  ({
    id: listing.id,
    commonId: commonId(listing),
    title: listing.title,
    desc: listing.subtitle,
    cover: listing.pictures[0] ?? '',
    memberId: listing.ownerId,
    region: listing.region,
    views: listing.views,
    sortTime: sortTime(listing),
  }) satisfies Partial<Item>

/** What a public list was asked for, the newest first. */
export function wanted<Row extends Listing>(call: Call, rows: readonly Row[]): Row[] {
  // An empty keyword is part of every text and so filters nothing out.
  const keyword = text(call, 'keyword').toLowerCase()
  const region = text(call, 'region', 'region_text')
  // The three texts are joined by line breaks so that a keyword cannot match across the end of one
  // and the start of the next. Filtering makes a new array, which the sort may reorder without
  // touching the caller's rows.
  return rows
    .filter(
      (row) =>
        [row.title, row.subtitle, row.body].join('\n').toLowerCase().includes(keyword) &&
        liesIn(row.region, region) &&
        matchesContentLang(call, row.title),
    )
    .sort(newestFirst)
}

export const ownedBy = <Row extends Listing>(member: Member, rows: readonly Row[]): Row[] =>
  rows.filter((row) => row.ownerId === member.member_id).sort(newestFirst)

/**
 * The listing's own id wins, and the common one counts only without it: items_commonid 43001 finds
 * listing 3001. The stored object itself is returned, so a change made to it is a change to the
 * listing.
 */
export function findListing<Row extends Listing>(call: Call, rows: readonly Row[]): Row {
  const id = number(call, 'items_id', 'post_id')
  const common = number(call, 'items_commonid')
  const found = rows.find((row) => (id ? row.id === id : commonId(row) === common))
  return found ?? refuse('内容不存在或已删除', '없거나 삭제된 글이에요')
}

/** What the call is about; only its owner gets any further. */
export function findOwn<Row extends Listing>(call: Call, member: Member, rows: readonly Row[]) {
  // The search comes first, so an unknown id and somebody else's listing are refused with
  // different words.
  const listing = findListing(call, rows)
  if (listing.ownerId === member.member_id) return listing
  return refuse('只能管理自己发布的内容', '내가 올린 글만 관리할 수 있어요')
}

/** Moves a listing to the top of its lists. */
export function bump(listing: Listing, isOpen: boolean) {
  // Nothing stops moveUp but refuse leaving the function, as there is no else.
  if (!isOpen) refuse('已下架的内容不能擦亮', '내려간 글은 끌어올릴 수 없어요')
  return moveUp(listing)
}

/** Whom to call: the member, when nobody else was named. */
export function showContact(world: World, memberId: number, contact?: Contact) {
  // Name and number fall back separately, and only when they are missing: an empty string that was
  // stored is shown as it is. A listing of member 102 without a contact shows 김하늘 and 13700000102.
  const member = memberById(world, memberId)
  return {
    contact_name: contact?.name ?? member?.truename ?? '',
    contact_mobile: contact?.mobile ?? member?.mobile ?? '',
  }
}

/** Whom to call, as the call names them. */
export function sentContact(call: Call): Contact {
  // Both fields are required, and the member's account does not fill a gap here, unlike in
  // showContact.
  const contact = { name: text(call, 'contact_name'), mobile: text(call, 'contact_mobile') }
  if (!contact.name || !contact.mobile) {
    refuse('请填写姓名和联系电话', '이름과 연락처를 입력해 주세요')
  }
  return contact
}

/**
 * An owner who cannot be found gives store id 0 and empty texts instead of an error.
 */
export function showStore(call: Call, listing: Listing) {
  const owner = memberById(call.world, listing.ownerId)
  return {
    store_id: owner?.store_id ?? 0,
    store_name: owner?.store_name ?? '',
    store_avatar: pictureUrl(call, owner?.avatar ?? ''),
  }
}

/**
 * A listing has one video at most, but the reply holds a list, which is empty without one.
 */
export const showVideos = (call: Call, { video }: Listing) => ({
  video_sources: video ? [videoUrl(call, video)] : [],
})

/**
 * Counted by the listing's own id, not the common one. The call's member may be absent, as guests
 * see listings too.
 */
export const showFavorite = (call: Call, { id }: Listing) => ({
  favorite_count: favoriteCount(call.world, id),
  is_favorite: Number(isFavorite(call.world, call.member, id)),
})

/**
 * The same number goes out under two names, beside the common one: 3001, 3001 and 43001.
 */
export const showIds = (listing: Listing) => ({
  listing_id: listing.id,
  items_id: listing.id,
  items_commonid: commonId(listing),
  title: listing.title,
})

/** What rows of restaurants and of produce share. */
export const showRow = (call: Call, listing: Listing) => ({
  ...showIds(listing),
  subtitle: listing.subtitle,
  cover: pictureUrl(call, listing.pictures[0] ?? ''),
  region_text: listing.region,
  address_text: listing.address,
  ...showStore(call, listing),
  member_id: listing.ownerId,
  created_at: listing.addedAt,
  updated_at: listing.editedAt ?? listing.addedAt,
  ...showVideos(call, listing),
  ...showBump(listing),
})

/** What their details have beside the row. */
export const showDetail = (call: Call, listing: Listing) => ({
  description: listing.body,
  ...showContact(call.world, listing.ownerId, listing.contact),
  images: listing.pictures.map((name) => pictureUrl(call, name)),
  image_names: listing.pictures.map((name) => `${name}.jpg`),
  video_name: listing.video ?? '',
  viewer_is_host: Number(listing.ownerId === call.member?.member_id),
  ...showFavorite(call, listing),
})

/** Ties each sample to the listing that it names. */
export const attach = <Of extends Listing, Sample extends { listingId: number }>(
  listings: readonly Of[],
  samples: readonly Sample[],
) =>
  samples.flatMap((sample) => {
    // A sample that names no listing in the list is dropped. The others are copied, but point to
    // the listing itself, so later changes to it show through them.
    const listing = listings.find(({ id }) => id === sample.listingId)
    return listing ? [{ ...sample, listing }] : []
  })
