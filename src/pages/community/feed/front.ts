import { enrichCommunityAuthors } from '~/data/community/authors'
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { fetchPinnedPosts, withPinned } from './pinned'

/** Who asks the same in one go shares the answer; whoever comes later gets a fresh one. */
function sharedAtOnce<Answer>(ask: (about: string) => Promise<Answer>) {
  const running = new Map<string, Promise<Answer>>()
  return (about = ''): Promise<Answer> => {
    const known = running.get(about)
    if (known) return known
    const asked = ask(about)
    running.set(about, asked)
    queueMicrotask(() => running.delete(about))
    return asked
  }
}

/** The newest posts at a place behind the pinned ones: list and strip begin with the same. */
export function createFront() {
  const fetchPinned = sharedAtOnce(fetchPinnedPosts)
  return sharedAtOnce(async (regionText) => {
    const [newest, pinned] = await Promise.all([
      fetchNeighborhoodSection('latest', { regionText, withoutCounts: true }),
      fetchPinned(),
    ])
    const list = await enrichCommunityAuthors(withPinned(newest.list, pinned))
    return { list, hasmore: newest.hasmore }
  })
}

export type FetchFront = ReturnType<typeof createFront>
