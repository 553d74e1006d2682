import { dayText, toTimestampMs } from '~/common/dates'
import { mapMemberHomeTab, type MemberHome, type MemberHomeTab } from '~/data/memberHome'

/** A member as far as a page knows them. */
export interface KnownMember {
  storeId: number
  memberId: number
  /** The account name: asks for the home, but shows nowhere. */
  memberName: string
  name: string
  avatar: string
  region: string
  /** A date as text, or the backend's seconds. */
  lastActivity: string
}

/** A member as their home shows them. */
export interface MemberProfile extends KnownMember {
  coverImage: string
  /** The viewer is this member. */
  isOwner: boolean
  ratingAverage: number
  ratingCount: number
}

const NOBODY: KnownMember = {
  storeId: 0,
  memberId: 0,
  memberName: '',
  name: '',
  avatar: '',
  region: '',
  lastActivity: '',
}

/** Details tell it as a date with its time, lists in seconds. */
function activityDate(text: string): string {
  if (/^\d{9,}$/.test(text)) return dayText(toTimestampMs(text))
  return /^\d{4}-\d\d-\d\d/.exec(text)?.[0] ?? text
}

export const memberKey = (member: KnownMember | undefined): string =>
  member ? `${member.storeId}_${member.memberId}_${member.memberName}` : ''

/** What the home leaves out stays as the page knew it. */
export function memberProfile(known = NOBODY, home?: MemberHome): MemberProfile {
  const profile = home?.profile
  return {
    storeId: known.storeId,
    memberId: profile?.memberId || known.memberId,
    memberName: profile?.memberName || known.memberName,
    name: profile?.name || known.name,
    avatar: profile?.avatar || known.avatar,
    region: profile?.region || known.region,
    lastActivity: dayText(toTimestampMs(profile?.lastActive)) || activityDate(known.lastActivity),
    coverImage: profile?.coverImage ?? '',
    isOwner: profile?.isOwner ?? false,
    ratingAverage: home?.ratingAverage || profile?.ratingAverage || 0,
    ratingCount: home?.ratingCount || profile?.ratingCount || 0,
  }
}

export const REVIEWS = 'reviews'

export const reviewsTab = (count: number): MemberHomeTab =>
  mapMemberHomeTab({ key: REVIEWS, title_zh: '评价', title_ko: '평가', count })
