/*
 * Serves the public home of a member: profile, listed items in tabs, and the reviews others have
 * written. The actions find the member through askedMember, gather items with listedOf and reviews
 * with reviewsOf, and turn them into replies. Covers and reviews live in a state kept per world,
 * which only this code reaches; uploading a cover and saving a review write to it, and the next
 * profile shows the result. Ratings are worked out from the reviews on each call, so no stored
 * average can go stale.
 */
import { days } from './days'
import { pictureUrl, storedName } from './files'
import { allItems, type Item, type ItemKind } from './items'
import { memberById, memberState, type Member } from './members'
import { storedPersonName } from './people'
import { keepUpload } from './uploads'
import { members, number, open, paged, refuse, text, type Actions, type Call } from './wire'
import { now, stateOf, type World } from './world'

/**
 * There is at most one for a pair of member and reviewer; review_save keeps to that by changing
 * the earlier one.
 */
interface Review {
  id: number
  /** Whom it is about. */
  memberId: number
  reviewerId: number
  /**
   * From 1 to 5; review_save refuses what lies outside.
   */
  rating: number
  content: string
  time: number
}

/**
 * The times of the samples count back from the start of the world, so their age does not depend on
 * when it runs.
 */
const state = stateOf(({ startedAt }) => ({
  /** By member: the picture over their home. */
  covers: new Map([[102, 'cover-1']]),
  reviews: [
    {
      id: 1,
      memberId: 102,
      reviewerId: 104,
      rating: 4,
      content: '친절하게 설명해 주셨어요. 주차가 조금 불편했습니다.',
      time: startedAt - 40 * days,
    },
    {
      id: 2,
      memberId: 102,
      reviewerId: 101,
      rating: 5,
      content: '说话算数，东西比照片还新。',
      time: startedAt - 12 * days,
    },
    {
      id: 3,
      memberId: 102,
      reviewerId: 105,
      rating: 5,
      content: '约好几点就是几点，以后还找她。',
      time: startedAt - 3 * days,
    },
  ] as Review[],
}))

/**
 * Newest first. The filter makes a new array, so the sort leaves the stored order alone, but the
 * reviews in it are the stored objects.
 */
const reviewsOf = (world: World, member: Member) =>
  state(world)
    .reviews.filter((review) => review.memberId === member.member_id)
    .sort((one, other) => other.time - one.time)

/**
 * Rounds to one decimal: 4, 5 and 5 make 14 / 3, shown as 4.7. Without reviews the average is 0,
 * where the division would give NaN.
 */
function showRating(reviews: Review[]) {
  const sum = reviews.reduce((total, review) => total + review.rating, 0)
  return {
    rating_average: reviews.length ? Number((sum / reviews.length).toFixed(1)) : 0,
    rating_count: reviews.length,
  }
}

/** The warmth of a seller: everybody starts at body temperature, and good reviews warm. */
export function creditOf(world: World, member: Member): number {
  // A rating of 3 changes nothing; each star above or below it moves the sum by half a degree.
  // Ratings of 4, 5 and 5 add 0.5, 1 and 1, so 36.5 becomes 39. Rounding waits until the end.
  const warmth = reviewsOf(world, member).reduce((sum, { rating }) => sum + (rating - 3) / 2, 36.5)
  return Number(warmth.toFixed(1))
}

/**
 * A reviewer who cannot be found leaves the name empty, and the review is still shown.
 */
function showReview(call: Call, review: Review) {
  const reviewer = memberById(call.world, review.reviewerId)
  return {
    review_id: review.id,
    reviewer_member_id: review.reviewerId,
    reviewer_name: reviewer ? storedPersonName(reviewer) : '',
    reviewer_avatar: pictureUrl(call, reviewer?.avatar ?? ''),
    rating: review.rating,
    content: review.content,
    created_at: review.time,
  }
}

/** The member's id decides: one member's store id can be another's member id. */
function askedMember(call: Call): Member {
  const everybody = memberState(call.world).members
  const id = number(call, 'member_id')
  const storeId = number(call, 'store_id')
  const name = text(call, 'member_name')
  // Member id, store id and name are tried in this order, and only the first that was given
  // counts: an id that finds nobody is not tried again as a store id. Store id 106 alone leads to
  // member 105. A name may be the account name or the nickname, and the first match wins.
  const member = id
    ? memberById(call.world, id)
    : everybody.find((each) =>
        storeId ? each.store_id === storeId : [each.member_name, each.nickname].includes(name),
      )
  return member ?? refuse('找不到该会员', '회원을 찾을 수 없어요')
}

/**
 * The tabs of a profile come in this order. An item of a kind that is not named here is in no tab
 * of it.
 */
const tabs: { kind: ItemKind; zh: string; ko: string }[] = [
  { kind: 'personal_used', zh: '闲置', ko: '중고' },
  { kind: 'used_car', zh: '二手车', ko: '중고차' },
  { kind: 'real_estate', zh: '房地产', ko: '부동산' },
  { kind: 'pension', zh: '美食预约', ko: '맛집예약' },
  { kind: 'agriculture', zh: '农产品', ko: '농산물' },
  { kind: 'lesson', zh: '教育', ko: '교육' },
  { kind: 'community', zh: '社区', ko: '커뮤니티' },
]

/**
 * Both the profile and list_items start from this, so their counts for a kind agree.
 */
const listedOf = (world: World, member: Member) =>
  allItems(world)
    .filter((item) => item.listed && item.memberId === member.member_id)
    .sort((one, other) => other.sortTime - one.sortTime)

/**
 * Here sale_scene repeats the kind for the three kinds of sale and is empty for the rest, so a
 * restaurant has type pension and no scene.
 */
const showItem = (call: Call, item: Item) => ({
  id: item.id,
  common_id: item.commonId,
  type: item.kind,
  sale_scene: ['personal_used', 'used_car', 'real_estate'].includes(item.kind) ? item.kind : '',
  post_type: item.postType ?? '',
  identity: item.identity ?? '',
  title: item.title,
  desc: item.desc,
  cover: pictureUrl(call, item.cover),
  price: item.price,
  views: item.views,
  region_text: item.region,
  status: item.status,
  sort_time: item.sortTime,
})

export const memberHomeActions: Actions = {
  'member_home/profile': open((call) => {
    // The member has to be the stored object, not a copy, because is_owner compares it with the
    // caller by identity.
    const member = askedMember(call)
    const items = listedOf(call.world, member)
    const reviews = reviewsOf(call.world, member)
    return {
      data: {
        profile: {
          member_id: member.member_id,
          member_name: member.member_name,
          display_name: storedPersonName(member),
          avatar: pictureUrl(call, member.avatar),
          region: member.region,
          cover_image: pictureUrl(call, state(call.world).covers.get(member.member_id) ?? ''),
          is_owner: Number(member === call.member),
          last_active: member.lastSeen,
        },
        tabs: tabs.flatMap(({ kind, zh, ko }) => {
          const rows = items.filter((item) => item.kind === kind)
          // An empty list makes flatMap leave the tab out, so a member with nothing listed has no
          // tabs at all.
          if (!rows.length) return []
          // Only the list is cut short, to 6 unless the call sets a limit; the count still tells
          // how many there are.
          const first = rows.slice(0, number(call, 'limit') || 6)
          return {
            key: kind,
            type: kind,
            title_zh: zh,
            title_ko: ko,
            count: rows.length,
            list: first.map((item) => showItem(call, item)),
          }
        }),
        reviews: {
          list: reviews.map((review) => showReview(call, review)),
          ...showRating(reviews),
        },
      },
    }
  }),

  'member_home/list_items': open((call) => {
    // Without a tab the list is that of personal_used. The count sent beside the page is that of
    // all rows of the kind.
    const tab = text(call, 'tab') || 'personal_used'
    const rows = listedOf(call.world, askedMember(call)).filter((item) => item.kind === tab)
    return paged(call, 'items_list', rows, (item) => showItem(call, item), {
      beside: { count: rows.length },
    })
  }),

  'member_home/cover_upload': members((call, member) => {
    const { file_name, file_url, media_type } = keepUpload(call)
    if (media_type !== 'image') refuse('请选择图片', '사진을 선택해 주세요')
    // A member has one cover, so a new one takes the place of the last. What is kept is the stored
    // name, from which the profile makes the address of the picture.
    state(call.world).covers.set(member.member_id, storedName(file_name))
    return { data: { cover_image: file_url } }
  }),

  'member_home/review_save': members((call, member) => {
    const about = memberById(call.world, number(call, 'target_member_id'))
    if (!about) return refuse('找不到该会员', '회원을 찾을 수 없어요')
    // Compares objects, which works as long as both come from the stored members.
    if (about === member) refuse('不能评价自己', '자신은 평가할 수 없어요')
    const rating = number(call, 'rating')
    if (rating < 1 || rating > 5) refuse('请选择一到五星', '별점을 1~5점으로 선택해 주세요')
    const { reviews } = state(call.world)
    // Holds just what a second opinion may change. Assigned over an earlier review it leaves the
    // id and both members as they were, but the new time moves the review to the front.
    const written = { rating, content: text(call, 'content'), time: now() }
    let review = reviews.find(
      (each) => each.memberId === about.member_id && each.reviewerId === member.member_id,
    )
    if (review) Object.assign(review, written)
    else {
      const people = { memberId: about.member_id, reviewerId: member.member_id }
      // With the three samples in place the first new review gets id 4. Counting on the length
      // keeps ids unique only as long as no review is ever removed.
      review = { id: reviews.length + 1, ...people, ...written }
      reviews.push(review)
    }
    // The summary is worked out after the write, so it already includes this rating.
    return {
      data: {
        review: showReview(call, review),
        summary: showRating(reviewsOf(call.world, about)),
      },
    }
  }),
}
