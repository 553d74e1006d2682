import { reactive } from 'vue'
import type { ContentLanguageFilter } from '../../texts/contentLanguage'

export type ViewMode = 'list' | 'thumbnail'

export interface FeedSettingsOptions {
  /** Where the choice between rows and tiles is stored. */
  viewModeKey: 'HOME_USED_VIEW_MODE' | 'COMMUNITY_VIEW_MODE'
  /** The tab that the app starts anew at in another language. */
  startPage: string
  /** The panel opens: whatever else lies open closes. */
  onOpen?: () => void
  /** Posts of other languages are wanted: the feed loads anew, once. */
  onFilterChange: () => void
}

/**
 * Rows or tiles, language of the posts, language of the app, dark or light. Call `load` before the
 * first request and `show` on every show; the panel is `<FeedSettings :settings="settings" />`.
 */
export function useFeedSettings(_options: FeedSettingsOptions) {
  return reactive({
    viewMode: 'list' as ViewMode,
    contentLanguage: 'all' as ContentLanguageFilter,
    isDark: false,
    isOpen: false,
    toggle() {},
    close() {},
    load() {},
    /** Takes theme and filter as they stand now, and gives the tab bar its colours. */
    show() {},
  })
}

export type FeedSettings = ReturnType<typeof useFeedSettings>
