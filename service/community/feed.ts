/*
 * Answers one feed action with the entries of a section, narrowed by keyword, region, class,
 * category and language. The asked section chooses the kinds, the stored list is filtered and
 * sorted in one go, and paging then shows the entries through showEntry. The section really used
 * goes back beside the list, since it can differ from the asked one.
 */
import { liesIn } from '../regions'
import { matchesContentLang, number, open, paged, text, type Actions, type Call } from '../wire'
import { showCategories, showClasses } from './categories'
import { newestFirst } from '../bump'
import { community, entriesOf, type Entry, type Kind } from './entries'
import { hotScore } from './reactions'
import { showEntry } from './show'

/** The articles of cafes stand with the cafes. */
const sections: Record<string, readonly Kind[]> = {
  latest: ['life', 'article', 'meeting', 'cafe', 'business'],
  life: ['life'],
  meeting: ['meeting'],
  cafe: ['cafe', 'article'],
  business: ['business'],
}

/**
 * Each kind keeps its category elsewhere: meetings and businesses in their own field, cafes in
 * their type or the featured mark. Life posts belong to none.
 */
function isOfCategory(call: Call, entry: Entry, category: string): boolean {
  if (entry.kind === 'meeting' || entry.kind === 'business') return entry.category === category
  if (entry.kind === 'cafe') {
    return category === 'featured' ? Boolean(entry.isFeatured) : entry.cafeType === category
  }
  if (entry.kind !== 'article' || category === 'featured') return false
  // An article counts under the type of its cafe, so one in a regional cafe is found under
  // "regional". Without its cafe it matches nothing.
  const cafe = entriesOf(call.world, 'cafe').find(({ id }) => id === entry.cafeId)
  return cafe?.cafeType === category
}

/**
 * Filters left empty let everything through: an empty keyword is part of any text, and class 0 and
 * an empty category are skipped. A class number leaves only life posts. Title and body are joined
 * by a line break so that a word can't match across the two.
 */
function wanted(call: Call, kinds: readonly Kind[]): Entry[] {
  const keyword = text(call, 'keyword').toLowerCase()
  const region = text(call, 'region_text')
  const classId = number(call, 'class_id')
  const category = text(call, 'category')
  const entries = community(call.world).list.filter(
    (entry) =>
      kinds.includes(entry.kind) &&
      `${entry.title}\n${entry.body}`.toLowerCase().includes(keyword) &&
      liesIn(entry.region, region) &&
      (!classId || (entry.kind === 'life' && entry.classId === classId)) &&
      (!category || isOfCategory(call, entry, category)) &&
      matchesContentLang(call, entry.title),
  )
  // Sorting in place is fine here, as filter has made a new array and the stored list keeps its
  // order.
  if (text(call, 'sort') !== 'hot') return entries.sort(newestFirst)
  return entries.sort((one, other) => hotScore(call.world, other) - hotScore(call.world, one))
}

export const feedActions: Actions = {
  'neighborhood_hub/section_feed': open((call) => {
    const asked = text(call, 'section')
    // Object.hasOwn keeps inherited names such as "constructor" from passing for a section.
    // Unknown names fall back to "life".
    const section = Object.hasOwn(sections, asked) ? asked : 'life'
    const kinds = sections[section] ?? []
    return paged(call, 'lists', wanted(call, kinds), (entry) => showEntry(call, entry), {
      beside: {
        section,
        class_list: showClasses(call),
        category_list:
          section === 'meeting' || section === 'business'
            ? showCategories(call, section, entriesOf(call.world, section))
            : [],
      },
    })
  }),
}
