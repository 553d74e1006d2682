/*
 * Holds a fixed set of posts, finds them through the backend's search and puts them in front of a
 * list. `isPost` is the shared test: it answers `isPinned`, picks the right row out of a search
 * and helps to find doubles in a merge.
 */
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { entryKey, type NeighborhoodFeedItem } from '~/data/community/feed/item'

interface PinnedPost {
  id: number
  section: 'life' | 'meeting'
  title: string
  /** By which the backend finds it. */
  keyword: string
}

const pinnedPosts: readonly PinnedPost[] = [
  {
    id: 24,
    section: 'life',
    title: '延吉美食探店：全州拌饭、真的没让人失望！',
    keyword: '延吉美食探店：全州拌饭、真的没让人失望！',
  },
  {
    id: 8,
    section: 'meeting',
    title: '☞延吉青少年网球俱乐部招募新成员',
    keyword: '延吉青少年网球俱乐部招募新成员',
  },
  {
    id: 7,
    section: 'meeting',
    title: '有没有周六一起切磋一下吉他🎸的驴友O(∩_∩)O',
    keyword: '吉他',
  },
]

type Item = Pick<
  NeighborhoodFeedItem,
  'id' | 'title' | 'sourceType' | 'section' | 'identity' | 'postType'
>

/**
 * ' ☞ 延吉' and '延吉' come out the same.
 */
const plainTitle = (title: string): string => title.trim().replace(/^☞\s*/, '')

function isPost({ id, title, sourceType, section }: Item, post: PinnedPost): boolean {
  if (plainTitle(title) === plainTitle(post.title)) return true
  // Numbers repeat between kinds, so the kind has to fit or be unknown; `section` is read only
  // where `sourceType` is empty. A 7 from 'life' is not the pinned meeting 7.
  return id === post.id && [post.section, ''].includes(sourceType || section)
}

/** They stay in sight whatever region is chosen. */
export const isPinned = (item: Item): boolean => pinnedPosts.some((post) => isPost(item, post))

async function fetchPinned(post: PinnedPost): Promise<NeighborhoodFeedItem[]> {
  const { section, keyword } = post
  const query = { keyword, limit: 5, withoutCounts: true }
  // A failed search counts as nothing found, or one failure would cost the other pinned posts,
  // too.
  const { list } = await fetchNeighborhoodSection(section, query).catch(() => ({ list: [] }))
  return list.filter((item) => isPost(item, post)).slice(0, 1)
}

/** Those that can be found, in their order. Never rejects. */
export const fetchPinnedPosts = async (): Promise<NeighborhoodFeedItem[]> =>
  (await Promise.all(pinnedPosts.map(fetchPinned))).flat()

/** Those that the list lacks come first; the others keep their place. */
export function withPinned<Row extends Item>(list: readonly Row[], pinned: readonly Row[]): Row[] {
  // Entries without a positive id can't be compared by key; the second test still finds the same
  // pinned post by its title.
  const isSame = (one: Row, other: Row) =>
    (one.id > 0 && entryKey(one) === entryKey(other)) ||
    pinnedPosts.some((post) => isPost(one, post) && isPost(other, post))
  return [...pinned.filter((post) => !list.some((item) => isSame(item, post))), ...list]
}
