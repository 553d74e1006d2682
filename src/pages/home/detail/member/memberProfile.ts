import { mapMemberHomeTab, type MemberHome, type MemberHomeTab } from '~/data/memberHome'
import type { FeedItem } from '../item/feedItem'
import { sellerName } from '../item/itemTexts'

/** A member as their home shows them. */
export interface MemberProfile {
  storeId: number
  memberId: number
  /** The account name: asks for the home, but shows nowhere. */
  memberName: string
  name: string
  avatar: string
  region: string
  /** A date. */
  lastActivity: string
  coverImage: string
  /** The viewer is this member. */
  isOwner: boolean
  ratingAverage: number
  ratingCount: number
}

const two = (number: number) => String(number).padStart(2, '0')

/** Seconds as a local date, "2026-05-01"; empty for 0. */
export function formatDateText(seconds: number): string {
  const day = new Date(seconds * 1000)
  if (!seconds || Number.isNaN(day.getTime())) return ''
  return [day.getFullYear(), two(day.getMonth() + 1), two(day.getDate())].join('-')
}

/** Details tell it as a date with its time, lists in seconds. */
function activityDate(text: string): string {
  if (/^\d{9,}$/.test(text)) return formatDateText(Number(text))
  return /^\d{4}-\d\d-\d\d/.exec(text)?.[0] ?? text
}

/** The seller as far as the item tells. */
export function profileFromFeedItem(item: FeedItem | undefined): MemberProfile {
  const { seller } = item ?? {}
  return {
    storeId: seller?.storeId ?? 0,
    memberId: seller?.memberId ?? 0,
    memberName: seller?.memberName ?? '',
    name: item ? sellerName(item) : '',
    avatar: seller?.avatar ?? '',
    region: seller?.region ?? '',
    lastActivity: activityDate(seller?.lastActivity ?? ''),
    coverImage: '',
    isOwner: false,
    ratingAverage: 0,
    ratingCount: 0,
  }
}

export const memberKey = ({ storeId, memberId, memberName }: MemberProfile): string =>
  `${storeId}_${memberId}_${memberName}`

/** The same member once their home is loaded: what it leaves out stays. */
export const withMemberHome = (
  known: MemberProfile,
  { profile, ratingAverage, ratingCount }: MemberHome,
): MemberProfile => ({
  storeId: known.storeId,
  memberId: profile.memberId || known.memberId,
  memberName: profile.memberName || known.memberName,
  name: profile.name || known.name,
  avatar: profile.avatar || known.avatar,
  region: profile.region || known.region,
  lastActivity: formatDateText(profile.lastActive) || known.lastActivity,
  coverImage: profile.coverImage || known.coverImage,
  isOwner: profile.isOwner,
  ratingAverage: ratingAverage || profile.ratingAverage,
  ratingCount: ratingCount || profile.ratingCount,
})

/** The item that led here, in place of a home that shows nothing. */
export const buildCurrentItemMemberTab = (item: FeedItem): MemberHomeTab =>
  mapMemberHomeTab({
    key: 'personal_used',
    type: 'used',
    title_zh: '二手',
    title_ko: '중고',
    count: 1,
    items: [
      {
        id: item.id,
        common_id: item.commonId,
        sale_scene: item.saleScene,
        type: 'used',
        title: item.title,
        cover: item.images[0],
        price: item.price,
        views: item.views,
        region_text: item.region,
      },
    ],
  })

export const REVIEWS = 'reviews'

export const reviewsTab = (count: number): MemberHomeTab =>
  mapMemberHomeTab({ key: REVIEWS, title_zh: '评价', title_ko: '평가', count })
