/*
 * Turns a community entry of any kind into the one flat shape that lists send to clients. Small
 * helpers work out the parts that depend on the kind, and showEntry merges them with the writer,
 * the ratings and the sorting values. Fields that do not apply to a kind are still sent, as 0 or
 * an empty string.
 */
import { sortTime } from '../bump'
import { pictureUrl, videoUrl } from '../files'
import { memberById } from '../members'
import { person } from '../people'
import type { Call } from '../wire'
import type { World } from '../world'
import { categoryName, className } from './categories'
import { entriesOf, kindNames, summary, type Entry } from './entries'
import { memberCount } from './membership'
import { hotScore, showRated } from './reactions'

/** An article belongs to a cafe; a cafe is its own. */
function cafeOf(world: World, entry: Entry) {
  if (entry.kind === 'cafe') return entry
  if (entry.kind !== 'article') return undefined
  // Undefined if the article's cafe is not there; showEntry then sends 0 and an empty name.
  return entriesOf(world, 'cafe').find(({ id }) => id === entry.cafeId)
}

/**
 * A business is its own store. A cafe with a store sends the cafe's number together with the
 * store's name, and the rest get 0 and an empty name.
 */
function storeOf(entry: Entry) {
  if (entry.kind === 'business') return { store_id: entry.id, store_name: entry.title }
  const store = entry.kind === 'cafe' ? entry.store : undefined
  return { store_id: store ? entry.id : 0, store_name: store?.name ?? '' }
}

function categoriesOf(call: Call, entry: Entry) {
  // Each value is read only from the kind that has it, because the type of Entry allows these
  // fields nowhere else.
  const business = entry.kind === 'business' ? entry.category : ''
  const meeting = entry.kind === 'meeting' ? entry.category : ''
  const classId = entry.kind === 'life' ? entry.classId : 0
  return {
    class_id: classId,
    class_name: className(call, classId),
    business_category: business,
    business_category_name: categoryName(call, 'business', business),
    group_category: meeting,
    group_category_name: categoryName(call, 'meeting', meeting),
  }
}

export const showMedia = (call: Call, entry: Entry) => ({
  images: entry.pictures.map((name) => pictureUrl(call, name)),
  video_sources: entry.video ? [videoUrl(call, entry.video)] : [],
})

/** An entry in any list. */
export function showEntry(call: Call, entry: Entry) {
  const { world } = call
  // An entry whose writer is not found is still shown, just without the person's fields.
  const writer = memberById(world, entry.memberId)
  const cafe = cafeOf(world, entry)
  const names = kindNames[entry.kind]
  return {
    id: entry.id,
    title: entry.title,
    desc: summary(entry),
    body: entry.body,
    cover: pictureUrl(call, entry.pictures[0] ?? ''),
    ...showMedia(call, entry),
    place: entry.region,
    member_count: memberCount(world, entry),
    page_view: entry.views,
    ...(writer && person(call, writer)),
    ...storeOf(entry),
    cafe_id: cafe?.id ?? 0,
    cafe_name: cafe?.title ?? '',
    // Not on its articles: clients take whatever has one for a cafe.
    cafe_type: entry.kind === 'cafe' ? entry.cafeType : '',
    identity: names.identity,
    source_type: names.source,
    post_type: names.postType,
    ...categoriesOf(call, entry),
    ...showRated(call, entry),
    hot_score: hotScore(world, entry),
    sort_time: sortTime(entry),
    can_edit: Number(entry.memberId === call.member?.member_id),
  }
}
