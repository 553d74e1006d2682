/*
 * Joins feed, strip, region choice, settings, likes and safety into the state of the community
 * tab. A new filter or region resets feed and strip, while a typed word only narrows the cards
 * already loaded. Likes, comment counts and edits go through `changeCards`, so a post changes
 * wherever it stands. Word of a new post comes as an event while the page is on top, or as a note
 * that is taken when the page shows again.
 */
import { computed, reactive, ref } from 'vue'
import { communityPage, friendsPage } from '~/common/routes'
import { useCardSafety } from '~/components/cardSafety/useCardSafety'
import { authorWords } from '~/components/cardSafety/words'
import { useLikes } from '~/components/community/useLikes'
import { useTabPage } from '~/components/feed/useTabPage'
import { useFeedSettings } from '~/components/feedSettings/useFeedSettings'
import { useRegionChoice } from '~/components/region/useRegionChoice'
import {
  events,
  notes,
  type CommunityCommentCount,
  type CommunityRefresh,
  type CommunityTarget,
} from '~/config/signals'
import { targetKey } from '~/data/community/target'
import { recordVisit } from '~/data/visits'
import { platform } from '~/platform/current'
import { onEvent, onPageLoad, onPageShow, usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { t } from '~/texts/translate'
import { mapCommunityCard, type CommunityCard } from './card'
import { createFront } from './front'
import { communityTabs, useCommunityFeed, type CommunityTab } from './useCommunityFeed'
import { useStrip } from './useStrip'

/**
 * A card without a target goes with '' and 0 in place of the target's type and number.
 */
const detailPage = ({ target, commentCount, ...card }: CommunityCard): string =>
  communityPage(card, {
    commentTargetType: target?.targetType ?? '',
    commentTargetId: target?.targetId ?? 0,
    commentCount,
  })

/** What a report or a block says of a card. */
const safetyTargetOf = (card: CommunityCard) => ({
  authorId: card.memberId || card.storeId,
  authorName: card.authorName,
  contentId: card.id,
  contentType: card.contentType,
  contentTitle: card.title,
  contentText: card.desc,
  route: communityPage(card),
  raw: card.raw,
})

/** The community tab: what narrows its feed, and what makes it load anew. */
export function useCommunity() {
  const context = usePage()
  const text = ref('')
  const keyword = computed(() => text.value.trim())
  const settings = useFeedSettings({
    viewModeKey: 'COMMUNITY_VIEW_MODE',
    startPage: '/pages/community/community',
    // `region` is declared only further down, so it has to be reached through a function that runs
    // later; passing `region.closeSheet` itself would throw during setup.
    onOpen: () => region.closeSheet(),
    onFilterChange: resetAll,
  })
  const region = useRegionChoice({
    storage: 'COMMUNITY_FEED_LOCATION',
    event: events.communityPlace,
    texts: 'communityUI',
    narrowTo: 'city',
    onOpen: settings.close,
    onChange: resetAll,
  })
  // Feed and strip must get the same front, since answers are shared only within one. Asked
  // together with the same region text they cost one set of requests; when the feed asks for a
  // city and the strip for none, they still share the pinned posts.
  const fetchFront = createFront()
  const feed = useCommunityFeed({ keyword: () => keyword.value, region, fetchFront })
  const strip = useStrip({ region, fetchFront })

  function resetAll() {
    feed.resetAll()
    void strip.reset()
  }

  function refilter() {
    feed.refilter()
    strip.refilter()
  }
  const safety = useCardSafety<CommunityCard>({
    keyOf: ({ cardId }) => cardId,
    targetOf: safetyTargetOf,
    kind: 'community',
    words: authorWords,
    filter: refilter,
  })

  /** A post can stand in several tabs, and in the strip above them. */
  function changeCards({
    targetType,
    targetId,
    ...change
  }: CommunityTarget & Partial<CommunityCard>) {
    // Type and number make the key together, as posts of different types can have the same number.
    // A card without a target never matches.
    const key = targetKey({ targetType, targetId })
    const isMeant = ({ target }: CommunityCard) => target && targetKey(target) === key
    // A changed card is mapped again because its place, count and search texts derive from other
    // fields; merging alone would leave the old title in `searchText`. Lists without the post come
    // back as the same array.
    const edit = (cards: readonly CommunityCard[]) =>
      cards.some(isMeant)
        ? cards.map((card) =>
            isMeant(card) ? mapCommunityCard({ ...card, ...change }, region.compactLabel) : card,
          )
        : cards
    feed.change(edit)
    strip.cards.value = edit(strip.cards.value)
  }
  const likes = useLikes(changeCards)

  const page = useTabPage({ feed, names: () => communityTabs, safety, settings })

  /** The new post is among the newest, and in the list of its kind. */
  function loadPublished({ section }: CommunityRefresh) {
    // Businesses have no tab here, so only 'latest' is loaded for them; a new meeting renews
    // 'latest' and 'meeting'.
    const tabs: CommunityTab[] = section === 'business' ? ['latest'] : ['latest', section]
    void feed.refresh(...tabs)
    void strip.load()
  }
  /** Who has come back before it was through goes on where they are, with what they have typed. */
  onEvent(events.communityRefresh, (published) => {
    // The note isn't touched here, so `onPageShow` can still take it when the page is back on top.
    if (!context.onTop) return
    // Without this the next show of the page would load the same post again and clear the search.
    takeNote(notes.communityRefresh)
    loadPublished(published)
  })
  onEvent(events.communityComments, changeCards)
  onEvent(events.communityPost, changeCards)
  // What was left out has to be asked for.
  onEvent(events.authorUnblocked, resetAll)
  onEvent(events.reportRestored, resetAll)

  onPageLoad(() => {
    feed.open('latest')
    void strip.load()
  })
  onPageShow(() => {
    // Somebody may have been blocked on another page meanwhile, so the loaded cards are filtered
    // again on each show.
    refilter()
    const published = takeNote(notes.communityRefresh)
    if (published) {
      // A word left in the search could hide the new post, and another tab might not list it at
      // all.
      text.value = ''
      loadPublished(published)
      page.switchTab('latest')
    }
    const counted: CommunityCommentCount | undefined = takeNote(notes.communityComments)
    if (counted) changeCards(counted)
  })

  return {
    page,
    settings,
    region,
    feed,
    strip: strip.cards,
    /** Whoever tries again after a failure wants the strip back, too. */
    loadMore() {
      if (feed.current.value.state === 'error' && !strip.cards.value.length) void strip.load()
      return feed.loadMore()
    },
    safety,
    likes,
    search: reactive({
      text,
      type(typed: string) {
        text.value = typed
      },
      // There is nothing to send: the cards follow `text` as it is typed, so this only sets it and
      // closes the sheet.
      submit(typed: string) {
        text.value = typed
        region.closeSheet()
      },
      clear() {
        text.value = ''
      },
    }),
    links: computed(() => [
      {
        title: t('friendManage.entry'),
        value: t('friendManage.entryDesc'),
        open() {
          settings.close()
          void platform().router.openPage(friendsPage)
        },
      },
    ]),
    // Outside 'latest' the strip is left alone; `false` then stands in its place, which
    // `Promise.all` takes as a settled value.
    refresh: () =>
      Promise.all([feed.refresh(), feed.current.value.name === 'latest' && strip.load()]),
    open(card: CommunityCard) {
      // A tap that safety takes for itself, as on a card of a blocked author, opens nothing and
      // isn't recorded as a visit.
      if (safety.takeTap(card)) return
      recordVisit('community', card)
      void platform().router.openPage(detailPage(card))
    },
  }
}

export type Community = ReturnType<typeof useCommunity>
