/*
 * Gathers what the member has saved in the mall, saved from neighbours and liked in the community
 * into one tabbed feed. Opening a tab leads to `fetchTab`, and each first page also refreshes the
 * counts, from which the chips for the used kinds are made. Removing a row tells the backend
 * first, then drops the row from the feed and counts again. If that empties a kind, the watcher on
 * the chips opens a neighbour.
 */
import { computed, watch } from 'vue'
import { holdTapsWhenGone } from '~/common/goneRows'
import { useLatest } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { communityPage, kindPage, memberToolsPage, shopItemPage } from '~/common/routes'
import { tellLike } from '~/components/community/useLikes'
import { useTabbedFeed } from '~/components/feed/useTabbedFeed'
import { findKind } from '~/config/kinds'
import { toggleHubLike } from '~/data/community/feed/actions'
import {
  fetchCommunityLikedList,
  fetchFavoriteCounts,
  fetchFavoriteList,
  fetchMallFavorites,
} from '~/data/shop/favoriteLists/calls'
import type { FavoriteListItem } from '~/data/shop/favoriteLists/items'
import { removeGoodsFavorite, removeUsedFavorite } from '~/data/shop/favorites/changes'
import {
  USED_FAVORITE_SUBTYPES,
  usedSubtypeOf,
  type UsedSubtype,
} from '~/data/shop/favorites/kinds'
import { setGoodsFavoriteState } from '~/data/shop/favorites/states'
import { numberIn } from '~/data/values'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { onPageShow } from '~/platform/page'
import { text } from './toolTexts'
import { checkMember, tellFailure } from './useToolList'

export const scopes = ['all', 'mall', 'used', 'community'] as const
/** A scope, or one kind of what neighbours offer. */
export type FavoriteTab = (typeof scopes)[number] | UsedSubtype

/**
 * Whatever isn't one of the four scopes is a kind of used things. `used` itself is a scope.
 */
const isSubtype = (tab: FavoriteTab): tab is UsedSubtype => !scopes.includes(tab as never)
export const scopeOf = (tab: FavoriteTab) => (isSubtype(tab) ? 'used' : tab)

/** What is liked and what is saved, the newest first. */
async function fetchAll(page: number) {
  // Both lists are asked for the same page. Without the likes the saved goods still show; if the
  // goods fail, the whole page does.
  const [goods, liked] = await Promise.all([
    fetchFavoriteList({ page }, 'all'),
    fetchCommunityLikedList({ page }).catch(() => ({ list: [], hasmore: false })),
  ])
  // More may come while either list has more. `size` is the longer of the two, not the sum: 20
  // goods and 5 likes give 25 rows but a size of 20.
  return {
    list: [...goods.list, ...liked.list].sort((a, b) => b.favoriteTime - a.favoriteTime),
    hasmore: goods.hasmore || liked.hasmore,
    size: Math.max(goods.list.length, liked.list.length),
  }
}

function fetchTab(tab: FavoriteTab, page: number) {
  if (tab === 'all') return fetchAll(page)
  if (tab === 'mall') return fetchMallFavorites({ page })
  if (tab === 'community') return fetchCommunityLikedList({ page })
  // Here the tab is `used` or one of its kinds; an empty subtype asks for all of them.
  return fetchFavoriteList({ page, subtype: isSubtype(tab) ? tab : '' }, 'used')
}

const identities: Readonly<Record<string, string>> = {
  life: 'local_life',
  meeting: 'local_group',
  cafe: 'community_cafe',
}

/** The page of a favourite, wherever it belongs. */
export async function openFavorite(item: FavoriteListItem): Promise<void> {
  const { router } = platform()
  // The target's own id comes first; with none of the three there is no page to open.
  const id = item.targetId || item.id || item.itemsId
  if (!id) return
  if (item.channel === 'mall') return router.openPage(shopItemPage(id))
  if (item.channel === 'community') {
    const { targetType = '', postType = '', cafeId = 0 } = item
    // The item's own identity wins, then the one for its target type; other types open as an
    // article.
    const identity = item.identity || (identities[targetType] ?? 'community_article')
    return router.openPage(communityPage({ id, cafeId, postType, identity }))
  }
  const kind = findKind(usedSubtypeOf(item))
  // A kind that isn't known is treated as a thing, so it still opens somewhere.
  const isThing = !kind || ['usedThing', 'car', 'flat'].includes(kind)
  return isThing ? openUsedItemDetail(item) : router.openPage(kindPage(kind, id))
}

/**
 * Throws when the backend refuses, and the caller then keeps the row.
 */
async function removeFavorite(item: FavoriteListItem) {
  const id = item.id || item.favoriteId
  if (item.channel === 'community') {
    const like = {
      targetType: item.targetType || 'post',
      targetId: item.targetId || item.id,
      liked: false,
    }
    const { likeCount } = await toggleHubLike(like)
    // Stands in when the answer has no usable count: the row's own number without this like, so 4
    // becomes 3.
    const others = Math.max(0, numberIn(item.raw, 'like_count') - 1)
    tellLike({ ...like, likeCount: Number.isFinite(likeCount) ? likeCount : others })
    return
  }
  try {
    await removeGoodsFavorite(id)
  } catch (failure) {
    // Only used things have a second call to fall back on; for others the first failure counts.
    if (item.channel !== 'used') throw failure
    await removeUsedFavorite(item.favoriteId || item.id)
  }
  // Reached only after one of the calls has worked, so a refused removal leaves the known state
  // alone.
  setGoodsFavoriteState(id, false)
}

/** Everything that the member has saved or liked, across the app. */
export function useFavorites(start: string) {
  const { data: counts, load: count } = useLatest(fetchFavoriteCounts)
  const { run, isBusy } = useMemberAction(memberToolsPage({ mode: 'favorites' }))
  // Ids can repeat between channels and target types, so all three make up the key: goods 5 are
  // `mall__5`.
  const keyOf = ({ channel, id, targetType }: FavoriteListItem) =>
    `${channel}_${targetType ?? ''}_${id}`

  // `start` may be any text. What isn't a scope, a used kind included, begins at `all`.
  const feed = useTabbedFeed<FavoriteTab, FavoriteListItem>({
    first: scopes.find((scope) => scope === start) ?? 'all',
    renews: 'all',
    load: async (tab, page) => {
      // Comes before the request, so that a guest reads about the login instead of an empty list.
      checkMember()
      const answer = await fetchTab(tab, page)
      // Offline it would say that there are none, over the rows that stay.
      if (page === 1) void count()
      return answer
    },
    keyOf,
    onError: tellFailure,
  })
  // Starts the first load; until a tab is opened there are no rows.
  feed.open(feed.current.value.name)

  /** Kinds of which there are any, after all of them. */
  const subtypes = computed(() => {
    const { used = 0, usedSubtypes } = counts.value ?? {}
    const known = USED_FAVORITE_SUBTYPES.map((key) => ({ key, count: usedSubtypes?.[key] ?? 0 }))
    const own = known.filter((each) => each.count > 0)
    // With 3 used things and no kinds told, the chips are `used` with 3 and `personal_used` with
    // 3.
    if (!used) return own
    // Who doesn't tell the kinds has nothing but used things.
    const kinds = own.length ? own : [{ key: 'personal_used' as const, count: used }]
    return [{ key: 'used' as const, count: used }, ...kinds]
  })
  const chips = computed(() => subtypes.value.map(({ key }): FavoriteTab => key))
  // The last favourite of a kind takes the kind along: what stands in its place opens.
  watch(chips, (now, before) => {
    const { name } = feed.current.value
    // Only an open used tab whose chip has gone needs a successor.
    if (scopeOf(name) !== 'used' || now.includes(name)) return
    // From `used`, `personal_used`, `pension`, losing the second opens what is second now,
    // `pension`. Losing the last opens the new last, and with no chips left it is `used`.
    const next = now[Math.max(0, before.indexOf(name))] ?? now.at(-1) ?? 'used'
    if (next !== name) feed.open(next)
  })
  holdTapsWhenGone(() => [
    ...chips.value,
    ...[...feed.tabs.values()].flatMap(({ items }) => items.map(keyOf)),
  ])

  // What was looked at may have lost its heart there. A tool is set up after the page's first show.
  onPageShow(() => void feed.renew())

  return {
    feed,
    counts,
    keyOf,
    isBusy,
    subtypes,
    // The row's key is also the key of the action, so `isBusy` can be asked for one row.
    remove: (item: FavoriteListItem) =>
      run(
        keyOf(item),
        async () => {
          // Must succeed before the row goes: a failure skips the two lines below and leaves list
          // and counts as they were.
          await removeFavorite(item)
          feed.change((items) => items.filter((each) => keyOf(each) !== keyOf(item)))
          void count()
        },
        { failed: text('removeFailed'), renew: feed.renew },
      ),
  }
}
