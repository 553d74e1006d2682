/*
 * Loads a handful of hot neighbourhood posts once, when the composable is set up, and offers them
 * as cards. The returned list drops blocked content and the post already on screen. It follows
 * `shown`, so another post on the page filters the same answer again without a new request.
 */
import { computed } from 'vue'
import { useLatest } from '~/common/loader'
import { communityPage } from '~/common/routes'
import { coverSeed, normalizeCommunityCover } from '~/components/community/covers'
import { localizePlace } from '~/data/bilingual'
import { postKindOf, type PostKind } from '~/data/community/details'
import type { NeighborhoodFeedItem } from '~/data/community/feed/item'
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { filterBlockedContent } from '~/data/safety/matching'
import { platform } from '~/platform/current'
import { t } from '~/texts/translate'

/**
 * The kind belongs to the key, because an article 13 and a meeting 13 are different posts.
 */
const keyOf = (kind: PostKind, id: number) => `${kind}:${id}`

const mapPopular = (item: NeighborhoodFeedItem) => {
  const { id, title, place, cover, identity, postType, likeCount, rating, pageView } = item
  return {
    key: keyOf(postKindOf(item), id),
    title: title || '-',
    cover: normalizeCommunityCover(cover, coverSeed(identity || postType, id, title)),
    place: localizePlace(place),
    likeCount,
    rating: rating.toFixed(1),
    clicks: t('nearbyDetail.clicks', { count: pageView }),
    // Keeps the whole feed item, since the route is built from more than the card shows.
    open: () => platform().router.openPage(communityPage(item)),
  }
}

/** What else neighbours look at, beside this post; nothing until it has come. */
export function usePopular(shown: () => { kind: PostKind; id: number }) {
  const { data, load } = useLatest(() =>
    fetchNeighborhoodSection('latest', { limit: 5, sort: 'hot', withoutCounts: true }),
  )
  void load()
  return computed(() => {
    const { kind, id } = shown()
    const posts = filterBlockedContent(data.value?.list ?? []).map(mapPopular)
    // Removed after loading, so with five posts fetched, four remain if the shown one is among
    // them.
    return posts.filter(({ key }) => key !== keyOf(kind, id))
  })
}
