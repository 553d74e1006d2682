/*
 * Pages through the neighbourhood feed, keeps the entries that are community cafes and turns them
 * into cards ready to show. Typed text works twice: it filters the loaded cards immediately, and
 * after a pause in typing it refreshes the list from the service. Both read the same trimmed
 * `wanted`, and `state` reports loading through the pause as well as the refresh.
 */
import { computed, ref, watch } from 'vue'
import { usePagedList } from '~/common/pagedList'
import { cafePage } from '~/common/routes'
import { localizePlace } from '~/data/bilingual'
import type { NeighborhoodFeedItem } from '~/data/community/feed/item'
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { resolveSiteUrl } from '~/data/media'
import { textIn } from '~/data/values'
import { platform } from '~/platform/current'
import { onPageLoad, onPageUnload } from '~/platform/page'
import { t } from '~/texts/translate'

const TYPING_MS = 250

interface CafeCard {
  id: number
  title: string
  desc: string
  cover: string
  meta: string
  /** What a search looks through, in lower case. */
  words: string
}

const isCafe = ({ cafeType }: NeighborhoodFeedItem) => cafeType === 'community'

const coverOf = ({ cover, raw }: NeighborhoodFeedItem): string =>
  resolveSiteUrl(cover || textIn(raw, 'cafe_img'))

function toCard(item: NeighborhoodFeedItem): CafeCard {
  const { id, cafeId, title, desc, place, members } = item
  const name = title || t('communityUI.type.cafe')
  const text = desc || localizePlace(place)
  const where = localizePlace(place) || '-'
  // An entry may have an id of its own beside that of its cafe: id 50 with cafe 5 gives a card for
  // 5. A member count of 0 is shown as 1.
  return {
    id: cafeId || id,
    title: name,
    desc: text,
    cover: coverOf(item),
    meta: [t('groupJoinUI.memberCount', { count: members || 1 }), where].join(' · '),
    words: [name, text, place, where].join(' ').toLowerCase(),
  }
}

/** The neighbours' cafes. What is typed narrows the shown ones at once, and soon asks for others. */
export function useCafes() {
  const keyword = ref('')
  const isTyping = ref(false)
  const wanted = () => keyword.value.trim()

  const list = usePagedList<NeighborhoodFeedItem, string>({
    query: wanted,
    load: (page, words) =>
      fetchNeighborhoodSection('cafe', {
        page,
        limit: 12,
        category: 'community',
        keyword: words,
        withoutCounts: true,
      }),
    // Their articles come along, each with the id of its cafe.
    filter: (items) => items.filter(isCafe),
    // Articles need keys of their own although the filter drops them: under their cafe's id,
    // several articles of cafe 5 would pass for one entry.
    keyOf: (item) => (isCafe(item) ? item.cafeId || item.id : `article_${item.id}`),
  })
  const cards = computed(() => list.items.value.map(toCard))
  onPageLoad(() => void list.loadMore())

  let timer: ReturnType<typeof setTimeout> | undefined
  const stopTimer = () => clearTimeout(timer)
  // Watches the trimmed text, so a space typed at the end starts no new search.
  watch(wanted, () => {
    stopTimer()
    // Set before the timer runs out, or a filter that matches nothing yet would look like the
    // final result for 250 ms.
    isTyping.value = true
    timer = setTimeout(() => {
      isTyping.value = false
      void list.refresh()
    }, TYPING_MS)
  })
  // A timer that outlived the page would still send its request.
  onPageUnload(stopTimer)

  const isOnItsWay = computed(() => isTyping.value || list.refreshing.value)

  return {
    keyword,
    cafes: computed(() => {
      // Lower case to match `words` of the cards; an empty text is part of every card and hides
      // none.
      const words = wanted().toLowerCase()
      return cards.value.filter((cafe) => cafe.words.includes(words))
    }),
    state: computed(() => (isOnItsWay.value ? 'loading' : list.state.value)),
    loadMore: list.loadMore,
    refresh: list.refresh,
    async open({ id }: CafeCard) {
      if (id) await platform().router.openPage(cafePage(id))
    },
  }
}
