/*
 * Answers members' calls about their own part in the community: what they wrote, the cafes they
 * joined or founded, and what they liked. It also lets them edit a life post or move up an
 * article. The lists filter the stored entries by the member and show them in the shape each page
 * expects. The two changes go through owned, which refuses anyone but the author, and work on the
 * stored entry itself.
 */
import { moveUp, newestFirst } from '../bump'
import { pictureUrl } from '../files'
import type { Member } from '../members'
import { members, number, paged, refuse, text, type Actions, type Call } from '../wire'
import {
  articlesOf,
  community,
  entriesOf,
  findEntry,
  kindNames,
  type Cafe,
  type Entry,
  type Kind,
} from './entries'
import { memberCount, membershipOf } from './membership'
import { likedBy } from './reactions'
import { showEntry } from './show'

/**
 * A limit that is absent or 0 becomes 50.
 */
const limited = (call: Call) => number(call, 'limit') || 50

const itemTypes: Record<Kind, string> = {
  life: 'article',
  article: 'article',
  cafe: 'cafe',
  meeting: 'group',
  business: 'group',
}

/**
 * filter returns a new array, so sorting it leaves the stored list in its order.
 */
const writtenBy = (member: Member, entries: readonly Entry[]): Entry[] =>
  entries.filter(({ memberId }) => memberId === member.member_id).sort(newestFirst)

/** Only its author gets any further. */
function owned<Written extends Entry>(member: Member, entry: Written): Written {
  if (entry.memberId === member.member_id) return entry
  return refuse('只能管理自己发布的内容', '내가 쓴 글만 관리할 수 있어요')
}

/**
 * Cut to the limit before showing, so no work goes into entries that aren't sent. item_type comes
 * after the spread and wins over a field of that name.
 */
const showWritten = (call: Call, entries: Entry[]) => ({
  data: {
    items_list: entries
      .slice(0, limited(call))
      .map((entry) => ({ ...showEntry(call, entry), item_type: itemTypes[entry.kind] })),
  },
})

/**
 * The caller's test chooses the cafes, so joined and founded ones share the same shape and order.
 */
function showCafes(call: Call, isWanted: (cafe: Cafe) => boolean) {
  const cafes = entriesOf(call.world, 'cafe').filter(isWanted).sort(newestFirst)
  return {
    data: {
      items_list: cafes.slice(0, limited(call)).map((cafe) => {
        // The first of them gives updated_at. A cafe without articles falls back on its own date
        // of creation.
        const articles = articlesOf(call.world, cafe)
        return {
          cafe_id: cafe.id,
          cafe_name: cafe.title,
          cafe_description: cafe.body,
          cafe_cover: pictureUrl(call, cafe.pictures[0] ?? ''),
          cafe_type: cafe.cafeType,
          region_text: cafe.region,
          member_count: memberCount(call.world, cafe),
          post_count: articles.length,
          created_at: cafe.addedAt,
          updated_at: articles[0]?.addedAt ?? cafe.addedAt,
        }
      }),
    },
  }
}

/**
 * Takes a part of what showEntry gives and renames nothing in it. The target name comes from
 * kindNames, where an article is called "post" and a business has an empty name.
 */
function showLiked(call: Call, { entry, time }: ReturnType<typeof likedBy>[number]) {
  const shown = showEntry(call, entry)
  return {
    target_type: kindNames[entry.kind].target,
    target_id: entry.id,
    identity: shown.identity,
    post_type: shown.post_type,
    cafe_id: shown.cafe_id,
    title: shown.title,
    desc: shown.desc,
    cover: shown.cover,
    place: shown.place,
    class_name: shown.class_name,
    favorite_time: time,
  }
}

/** What members find of themselves in the community. */
export const ownEntryActions: Actions = {
  'member_neighborhood_hub/my_life_posts': members((call, member) =>
    showWritten(call, writtenBy(member, entriesOf(call.world, 'life'))),
  ),

  'member_community_hub/my_posts': members((call, member) => {
    // Everything but life posts: besides articles also the member's meetings, cafes and
    // businesses.
    const others = community(call.world).list.filter(({ kind }) => kind !== 'life')
    return showWritten(call, writtenBy(member, others))
  }),

  'member_neighborhood_hub/update_life': members((call, member) => {
    // The post is found first, so a wrong number is refused as missing and somebody else's post as
    // not one's own.
    const post = owned(member, findEntry(call.world, 'life', number(call, 'article_id')))
    const [title, body] = [text(call, 'title'), text(call, 'body')]
    // Stands before the assignment, so a refused edit leaves the post as it was.
    if (!title || !body) refuse('请填写标题和内容', '제목과 내용을 입력해 주세요')
    // Place and class are optional: when empty or 0 the old value stays. An edit with title, body
    // and class 3 but no location changes the class and keeps the region.
    const region = text(call, 'location') || post.region
    const classId = number(call, 'class_id') || post.classId
    Object.assign(post, { title, body, region, classId })
    return { data: { article_id: post.id } }
  }),

  'member_community_hub/bump_post': members((call, member) => ({
    data: moveUp(owned(member, findEntry(call.world, 'article', number(call, 'theme_id')))),
  })),

  'member_community_hub/my_joined_cafes': members((call, member) =>
    showCafes(call, (cafe) => membershipOf(call.world, cafe).roles.has(member.member_id)),
  ),

  'member_community_hub/my_created_groups': members((call, member) =>
    showCafes(call, (cafe) => cafe.memberId === member.member_id),
  ),

  'member_neighborhood_hub/liked_list': members((call, member) => {
    // Read once for both the rows and the count, which covers all likes and not just the page
    // sent.
    const liked = likedBy(call.world, member)
    return paged(call, 'lists', liked, (row) => showLiked(call, row), {
      beside: { count: liked.length },
    })
  }),

  'member_neighborhood_hub/liked_count': members((call, member) => ({
    data: { count: likedBy(call.world, member).length },
  })),
}
