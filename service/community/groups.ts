/*
 * Answers the calls for the page of one meeting or one cafe, with its members, posts and album and
 * what the viewer may do there. Both actions find the group, count the view and then resolve the
 * membership, which for a cafe can be that of a meeting. Everything about members and the viewer
 * is read from that resolved membership, so a cafe and its meeting agree. The helpers build the
 * parts that both pages have in common.
 */
import { timeText } from '../days'
import { pictureUrl } from '../files'
import { showAcquaintance } from '../friends'
import { memberById } from '../members'
import { person } from '../people'
import { inLang, open, type Actions, type Call } from '../wire'
import { categoryName } from './categories'
import { articlesOf, entriesOf, type Article, type Membership } from './entries'
import { askedCafe, askedMeeting } from './joining'
import { membershipOf, showRequests, showViewer, type Group } from './membership'
import { showRated } from './reactions'
import { showMedia } from './show'

/**
 * Founder, ratings and views come from the group itself, but join type, notice and member count
 * come from the resolved membership. A cafe tied to a meeting with 3 listed members and 20 others
 * therefore shows 23. A founder who can't be found only leaves the person fields out.
 */
const showGroup = (call: Call, group: Group) => {
  const { join, notice, roles, others } = membershipOf(call.world, group)
  const founder = memberById(call.world, group.memberId)
  return {
    ...(founder && person(call, founder)),
    ...showRated(call, group),
    page_view: group.views,
    member_count: roles.size + others,
    join_type: join,
    join_notice_title: notice?.title ?? '',
    join_notice_body: notice?.body ?? '',
  }
}

/**
 * Follows the order of joining, which the map keeps. Members who can't be found are dropped and
 * the uncounted others have no entry, so this list can be shorter than member_count.
 */
const showMembers = (call: Call, { roles }: Membership) =>
  [...roles.keys()].flatMap((id) => {
    const member = memberById(call.world, id)
    return member ? [showAcquaintance(call, member)] : []
  })

/**
 * An article as it stands inside a group page, which leaves its own views alone. The notice flag
 * is optional, so it passes through Boolean first: Number(undefined) would be NaN, not 0.
 */
function showPost(call: Call, article: Article) {
  const writer = memberById(call.world, article.memberId)
  const { images, video_sources } = showMedia(call, article)
  const rated = showRated(call, article)
  return {
    post_id: article.id,
    post_title: article.title,
    post_content: article.body,
    post_images: images,
    post_videos: video_sources,
    category_code: article.isNotice ? 'notice' : 'postMain',
    is_notice: Number(Boolean(article.isNotice)),
    like_count: rated.like_count,
    display_time: timeText(article.addedAt),
    ...(writer && person(call, writer)),
  }
}

export const groupActions: Actions = {
  'neighborhood_hub/meeting_detail': open((call) => {
    const meeting = askedMeeting(call)
    // Counted before showGroup reads the views, so page_view includes this visit.
    meeting.views += 1
    const membership = membershipOf(call.world, meeting)
    // Kept in a variable because its viewer_can_manage also decides below whether the waiting
    // requests are sent. Others get an empty list.
    const viewer = showViewer(call, membership)
    // The link is stored on the cafe alone, so the meeting has to search for it. A cafe with a
    // membership of its own holds an object there and can't equal a number. Without a linked cafe,
    // cafe_id is 0 and there are no posts.
    const cafe = entriesOf(call.world, 'cafe').find((each) => each.membership === meeting.id)
    return {
      data: {
        group_info: {
          id: meeting.id,
          cafe_id: cafe?.id ?? 0,
          title: meeting.title,
          detail_text: meeting.body,
          place: meeting.region,
          cover: pictureUrl(call, meeting.pictures[0] ?? ''),
          group_category_name: categoryName(call, 'meeting', meeting.category),
          ...showGroup(call, meeting),
        },
        ...viewer,
        album: showMedia(call, meeting).images,
        members: showMembers(call, membership),
        posts: cafe ? articlesOf(call.world, cafe).map((each) => showPost(call, each)) : [],
        schedules: meeting.schedules.map((schedule, index) => ({
          id: index + 1,
          title: schedule.title,
          date: schedule.time,
          place: schedule.place,
          attendee_count: schedule.attendees,
          attendee_limit: schedule.limit,
        })),
        pending_join_requests: viewer.viewer_can_manage ? showRequests(call, membership) : [],
      },
    }
  }),

  'community_hub/cafe_detail': open((call) => {
    const cafe = askedCafe(call)
    cafe.views += 1
    // For a cafe that belongs to a meeting this is the meeting's own object, so roles, requests
    // and join type below are the meeting's.
    const membership = membershipOf(call.world, cafe)
    const viewer = showViewer(call, membership)
    // Read once for both post_count and post_list, so the two agree.
    const articles = articlesOf(call.world, cafe)
    return {
      data: {
        cafe_info: {
          cafe_id: cafe.id,
          cafe_name: cafe.title,
          cafe_type: cafe.cafeType,
          cafe_subtitle: cafe.subtitle,
          cafe_description: cafe.body,
          cafe_cover: pictureUrl(call, cafe.pictures[0] ?? ''),
          region_text: cafe.region,
          local_group_id: typeof cafe.membership === 'number' ? cafe.membership : 0,
          post_count: articles.length,
          ...showGroup(call, cafe),
        },
        ...viewer,
        // Clients take a cafe's own "free" for a default, and ask the managers.
        join_type: membership.join,
        local_group_viewer_join_state: viewer.viewer_join_state,
        local_group_viewer_role: viewer.viewer_role,
        local_group_pending_join_count: viewer.pending_join_count,
        store_info: cafe.store
          ? {
              store_name: cafe.store.name,
              store_workingtime: cafe.store.hours,
              store_phone: cafe.store.phone,
              area_info: cafe.region,
            }
          : {},
        album: showMedia(call, cafe).images,
        member_list: showMembers(call, membership),
        post_list: articles.map((article) => showPost(call, article)),
        category_list: [
          { code: 'notice', name: inLang(call, '公告', '공지') },
          { code: 'postMain', name: inLang(call, '讨论', '자유글') },
        ],
      },
    }
  }),
}
