import { reactive } from 'vue'

export interface RegionChoiceOptions {
  /** What the names of the stored place begin with. */
  storage: 'HOME_FEED_LOCATION' | 'COMMUNITY_FEED_LOCATION'
  /** Tells everybody of a new place. */
  event: 'home-location-change' | 'community-location-change'
  /** The group of texts that hold `location`. */
  texts: 'homeUI' | 'communityUI'
  /** The list that keeps the places chosen before; without it the sheet offers none. */
  recentPlaces?: string
  /** The sheet opens: whatever else lies open closes. */
  onOpen?: () => void
  /** Another place is in force: the feed loads anew, once. */
  onChange: () => void
}

/**
 * The place that a feed is narrowed to. Call `load` before the first request and `show` on every
 * show; the sheet is `<RegionSheet :choice="region" />`.
 */
export function useRegionChoice(_options: RegionChoiceOptions) {
  return reactive({
    /** On the pill. */
    label: '',
    subText: '',
    isOpen: false,
    toggle() {},
    openSheet() {},
    closeSheet() {},
    /** The region of every request: a Chinese name, empty for all places. */
    queryText: (): string => '',
    /** The place on a card, in one word. */
    compactLabel: (text: string): string => text,
    load() {},
    show() {},
  })
}

export type RegionChoice = ReturnType<typeof useRegionChoice>
