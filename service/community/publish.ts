/*
 * Turns what a member sends into a new community entry: a life post, a cafe article, a cafe, a
 * business or a meeting. The handlers take the shared fields from newEntry, add those of their
 * kind and pass the whole to publish, which appends it to the community list and answers its
 * number. Cafes and meetings also get a membership in which the founder already has a role.
 */
import { storedName } from '../files'
import type { Member } from '../members'
import { regionName } from '../regions'
import { members, number, refuse, text, texts, type Actions, type Call } from '../wire'
import { now } from '../world'
import { showCategories, showClasses } from './categories'
import {
  community,
  entriesOf,
  findEntry,
  type Entry,
  type Kind,
  type Meeting,
  type Membership,
} from './entries'
import { membershipOf } from './membership'

/** What every new entry begins with. Each kind numbers its own. */
function newEntry(call: Call, member: Member, kind: Kind) {
  // The steps below count on refuse not returning: an entry without a title or body must never
  // reach the list.
  const title = text(call, 'title')
  const body = text(call, 'body')
  if (!title || !body) refuse('请填写标题和内容', '제목과 내용을 입력해 주세요')
  // The first field with at least one name wins, and the others are ignored rather than merged:
  // two image_paths and one cover_path give two pictures.
  const pictures = ['image_paths', 'image_ids', 'cover_path', 'cover_url']
    .map((name) => texts(call, name).map(storedName))
    .find((names) => names.length)
  // The number is one above the highest of the same kind, so 7, 21 and 31 lead to 32, and an empty
  // kind starts at 1. For the region, a name found through area_id goes before the free text.
  return {
    id: Math.max(0, ...entriesOf(call.world, kind).map(({ id }) => id)) + 1,
    memberId: member.member_id,
    title,
    body,
    region: regionName(number(call, 'area_id')) || text(call, 'area_info'),
    pictures: pictures ?? [],
    video: storedName(text(call, 'video_path')) || undefined,
    addedAt: now(),
    views: 0,
  }
}

/**
 * The number was worked out while the argument was built. Nothing waits between that and the push,
 * so two calls cannot get the same one.
 */
function publish(call: Call, entry: Entry, idName: string) {
  community(call.world).list.push(entry)
  return { data: { [idName]: entry.id } }
}

/**
 * Builds new maps on each call, so that no two groups share their roles or requests.
 */
const foundedBy = (member: Member, join: Membership['join']): Membership => ({
  join,
  roles: new Map([[member.member_id, 'owner']]),
  requests: new Map(),
  others: 0,
})

/** One for each of its days. Only the first comes as a moment: members live by other clocks. */
function schedulesOf(call: Call): Meeting['schedules'] {
  // Without dates the map below never runs, so the answer is an empty list and dates[0] is not
  // read.
  const dates = texts(call, 'schedule_dates')
  // Seconds from the first date to this one. With a start_time of 1000000 and a second date two
  // days later, the second meeting gets 1000000 + 172800 = 1172800.
  const secondsTo = (date: string) => (Date.parse(date) - Date.parse(dates[0]!)) / 1000
  return dates.map((date) => ({
    title: text(call, 'schedule_title', 'title'),
    time: number(call, 'start_time') + secondsTo(date),
    place: text(call, 'addressinfo', 'address'),
    attendees: 1,
    limit: number(call, 'attendee_limit'),
  }))
}

export const publishActions: Actions = {
  'member_neighborhood_hub/life_meta': members((call) => ({
    data: {
      class_list: showClasses(call),
      business_category_list: showCategories(call, 'business', []),
      meeting_category_list: showCategories(call, 'meeting', []),
    },
  })),

  'member_neighborhood_hub/publish_life': members((call, member) => {
    const classId = number(call, 'class_id')
    // The kind is given twice: newEntry uses it for numbering but does not return it, so the entry
    // needs it again.
    return publish(call, { ...newEntry(call, member, 'life'), kind: 'life', classId }, 'article_id')
  }),

  'member_community_hub/publish_post': members((call, member) => {
    const cafe = findEntry(call.world, 'cafe', number(call, 'cafe_id'))
    // Looks at roles alone, so a request to join is not enough. It runs before newEntry, so an
    // outsider is told to join even if the title is missing too.
    if (!membershipOf(call.world, cafe).roles.has(member.member_id)) {
      refuse('加入后才能在这里发帖', '가입한 뒤에 글을 쓸 수 있어요')
    }
    const entry = newEntry(call, member, 'article')
    return publish(call, { ...entry, kind: 'article', cafeId: cafe.id }, 'article_id')
  }),

  'member_community_hub/create_cafe': members((call, member) => {
    const entry = newEntry(call, member, 'cafe')
    // New cafes take members by approval, while create_meeting below founds its group with free
    // entry.
    const membership = foundedBy(member, 'approval')
    return publish(
      call,
      { ...entry, kind: 'cafe', cafeType: 'community', subtitle: '', membership },
      'cafe_id',
    )
  }),

  'member_neighborhood_hub/create_business': members((call, member) =>
    publish(
      call,
      {
        ...newEntry(call, member, 'business'),
        kind: 'business',
        category: text(call, 'business_category'),
        address: text(call, 'addressinfo'),
        hours: text(call, 'working_time'),
        phone: text(call, 'phone'),
      },
      'store_id',
    ),
  ),

  'member_neighborhood_hub/create_meeting': members((call, member) =>
    publish(
      call,
      {
        ...newEntry(call, member, 'meeting'),
        kind: 'meeting',
        category: text(call, 'group_category'),
        membership: foundedBy(member, 'free'),
        schedules: schedulesOf(call),
      },
      'group_id',
    ),
  ),
}
