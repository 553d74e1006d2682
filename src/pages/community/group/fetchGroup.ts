import { ensureApiKey } from '~/common/memberSession'
import {
  coverSeed,
  isPlaceholderCover,
  pickDefaultCommunityCover,
} from '~/components/community/covers'
import type { HeroSlide } from '~/components/hero/useHero'
import { isAddedFriend } from '~/data/addedFriends'
import { localizePlace } from '~/data/bilingual'
import { enrichCommunityAuthors } from '~/data/community/authors'
import { fetchVideoList } from '~/data/community/feed/videos'
import type { CafeDetail } from '~/data/community/groups/cafe'
import { fetchCafeDetail, fetchMeetingDetail } from '~/data/community/groups/calls'
import type { GroupMember, GroupSchedule } from '~/data/community/groups/group'
import type { MeetingDetail } from '~/data/community/groups/meeting'
import { likesAsked, type LikeState } from '~/data/community/likes'
import type { GroupTarget } from '~/data/community/memberships/changes'
import type { JoinRequest } from '~/data/community/memberships/joinRequest'
import { fetchCafeJoinRequests, fetchMeetingJoinRequests } from '~/data/community/memberships/lists'
import { t } from '~/texts/translate'
import type { GroupAddress } from './address'
import { membershipIn, type Membership } from './membership'

/** What the page shows of a meeting, a cafe and a video alike. */
interface Shown {
  title: string
  subtitle: string
  place: string
  kind: string
  slides: HeroSlide[]
}

export interface Group extends Shown {
  /** What members, comments and hearts belong to: the local group of a cafe that has one. */
  target: GroupTarget
  isCafe: boolean
  /** 0 for a meeting without a cafe. */
  cafeId: number
  memberCount: number
  postCount: number
  members: GroupMember[]
  notice: { title: string; body: string }
  schedules: GroupSchedule[]
  joinType: string
  membership: Membership
  canManage: boolean
  /** Whether the viewer lets others in here. Some managers can only do so on the managing page. */
  canReview: boolean
  /** Who waits to be let in. Some managers see only their number, `pendingCount`, on this page. */
  requests: JoinRequest[]
  pendingCount: number
  like: LikeState
}

export interface Video extends Shown {
  target?: undefined
}

function slidesOf({ identity, id, title, images, album }: MeetingDetail | CafeDetail): HeroSlide[] {
  const own = (images.length ? images : album).filter((url) => !isPlaceholderCover(url))
  const shown = own.length ? own : [pickDefaultCommunityCover(coverSeed(identity, id, title))]
  return shown.map((url) => ({ type: 'image', url }))
}

/** A member whom the viewer has just added counts as a friend, whatever the group's list says. */
const withFriendState = (member: GroupMember): GroupMember =>
  member.friendStatus !== 'blocked' && isAddedFriend(member.id)
    ? { ...member, friendStatus: 'accepted' }
    : member

async function toGroup(
  detail: MeetingDetail | CafeDetail,
  target: GroupTarget,
  like: LikeState,
  asked: JoinRequest[],
) {
  const [members, requests] = await Promise.all([
    enrichCommunityAuthors(detail.members),
    enrichCommunityAuthors(asked),
  ])
  return {
    target,
    title: detail.title,
    subtitle: detail.subtitle,
    place: localizePlace(detail.location),
    slides: slidesOf(detail),
    memberCount: detail.memberCount || members.length,
    postCount: detail.postCount || detail.posts.length,
    members: members.map(withFriendState),
    notice: { title: detail.joinNoticeTitle.trim(), body: detail.joinNoticeBody.trim() },
    schedules: detail.schedules.map((each) => ({ ...each, place: localizePlace(each.place) })),
    joinType: detail.joinType,
    membership: membershipIn(target, detail),
    canManage:
      detail.canManage ||
      detail.viewerRole === 'owner' ||
      (detail.postType === 'cafe' && detail.localGroupViewerRole === 'owner'),
    canReview: detail.canManage,
    requests,
    pendingCount: detail.canManage ? Math.max(detail.pendingJoinCount, requests.length) : 0,
    like,
  }
}

async function fetchMeeting({ id, cafeId }: GroupAddress): Promise<Group> {
  const settleLike = likesAsked()
  const detail = await fetchMeetingDetail(id)
  const target: GroupTarget = { targetType: 'meeting', targetId: detail.id }
  return {
    ...(await toGroup(detail, target, settleLike(target, detail), detail.pendingJoinRequests)),
    kind: detail.kindLabel || t('communityUI.sections.meeting'),
    isCafe: false,
    cafeId: detail.cafeId || cafeId,
  }
}

/** Who waits to be let in. The reply for the cafe itself only says how many they are. */
async function fetchRequests(
  { targetType, targetId }: GroupTarget,
  detail: CafeDetail,
): Promise<JoinRequest[]> {
  const isLinked = targetType === 'meeting'
  const role = isLinked ? detail.localGroupViewerRole : detail.viewerRole
  if (!detail.canManage || role !== 'owner' || !detail.pendingJoinCount) return []
  const fetch = isLinked ? fetchMeetingJoinRequests : fetchCafeJoinRequests
  try {
    return (await fetch(targetId)).list
  } catch {
    return []
  }
}

async function fetchCafe({ id }: GroupAddress): Promise<Group> {
  const settleLike = likesAsked()
  const detail = await fetchCafeDetail(id)
  const cafeId = detail.id || id
  const target: GroupTarget = detail.localGroupId
    ? { targetType: 'meeting', targetId: detail.localGroupId }
    : { targetType: 'cafe', targetId: cafeId }
  const requests = await fetchRequests(target, detail)
  return {
    ...(await toGroup(detail, target, settleLike(target, detail), requests)),
    kind: t(`communityUI.tags.${detail.cafeType === 'store' ? 'storeCafe' : 'localCafe'}`),
    isCafe: true,
    cafeId,
  }
}

/** Undefined when there is no video with that id. */
async function fetchVideo({ id }: GroupAddress): Promise<Video | undefined> {
  const { list } = await fetchVideoList()
  const video = list.find((each) => each.id === id)
  if (!video) return undefined
  const { title, desc, place, cover, videoUrl } = video
  const slide: HeroSlide = videoUrl
    ? { type: 'video', sources: [videoUrl], poster: cover }
    : { type: 'image', url: cover }
  return { title, subtitle: desc, place: localizePlace(place), kind: '', slides: [slide] }
}

const fetchers = { meeting: fetchMeeting, cafe: fetchCafe, video: fetchVideo }

export async function fetchGroup(address: GroupAddress): Promise<Group | Video | undefined> {
  // Right after a start the member's key is still on its way. Without it the backend would take its
  // own members for strangers.
  await ensureApiKey()
  return fetchers[address.mode](address)
}
