/*
 * Builds the state of the seller scene. It takes the home that useSellerHome loads, derives the
 * tabs and reviews to show from it, and adds the actions for reviews and cover. The review and
 * cover parts get the same sellerHome, so what they change there shows up here through the
 * computed values.
 */
import { computed, reactive, ref } from 'vue'
import type { ItemDetail } from '../item/useItemDetail'
import type { Scenes } from '../item/useScenes'
import { buildCurrentItemMemberTab, REVIEWS, reviewsTab } from './memberProfile'
import { useMemberCover } from './useMemberCover'
import { useMemberReview } from './useMemberReview'
import { useSellerHome } from './useSellerHome'

const SHOWN_REVIEWS = 10

/** What `MemberHome` shows: who the seller is, what else they offer and what others say of them. */
export function useMemberHome(
  detail: Pick<ItemDetail, 'detailItem' | 'currentPageUrl'>,
  scenes: Scenes,
) {
  const sellerHome = useSellerHome(detail, scenes)
  const { home, isLoading, memberProfile } = sellerHome
  const chosenTab = ref('')

  const contentTabs = computed(() => {
    const tabs = home.value?.tabs.filter(({ key }) => key) ?? []
    const item = detail.detailItem.value
    // The item on view becomes the only content tab when the home has none or could not be loaded.
    // While loading, the list stays empty, so this tab does not flash up before the real ones.
    return tabs.length || isLoading.value || !item ? tabs : [buildCurrentItemMemberTab(item)]
  })
  // A rating count of 0 also falls back to the number of reviews at hand, hence || and not ??.
  const reviewCount = computed(
    () => memberProfile.value.ratingCount || (home.value?.reviews.length ?? 0),
  )
  const memberVisibleTabs = computed(() => [...contentTabs.value, reviewsTab(reviewCount.value)])
  // Only the key is remembered, so a choice survives tabs that are rebuilt by a reload. A key that
  // no tab has, such as the initial '', gives the first tab.
  const memberActiveTab = computed(
    () =>
      memberVisibleTabs.value.find(({ key }) => key === chosenTab.value) ??
      memberVisibleTabs.value[0],
  )

  return reactive({
    isLoading,
    memberProfile,
    memberVisibleTabs,
    memberActiveTab,
    memberIsReviewTab: computed(() => memberActiveTab.value?.key === REVIEWS),
    memberActiveReviews: computed(() => home.value?.reviews.slice(0, SHOWN_REVIEWS) ?? []),
    switchMemberTab(key: string) {
      chosenTab.value = key
    },
    openMemberReview: useMemberReview(sellerHome, detail.currentPageUrl),
    ...useMemberCover(sellerHome, detail.currentPageUrl),
    backToFeed: scenes.backToFeed,
  })
}

export type MemberHomeState = ReturnType<typeof useMemberHome>
