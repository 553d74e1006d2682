import { reactive, ref } from 'vue'
import { switchAppLanguage, switchContentLanguage, switchTheme } from '~/common/preferences'
import { applyTabBarTheme, isDarkTheme } from '~/common/theme'
import { events } from '~/config/signals'
import { onEvent, onPageLoad, onPageShow } from '~/platform/page'
import { readStored, writeStored } from '~/platform/store'
import {
  getContentLanguageFilter,
  normalizeContentLanguageFilter,
  type ContentLanguageFilter,
} from '~/texts/contentLanguage'
import { shownLocale } from '~/texts/locale'
import type { SettingsPanel } from './panels'

export type ViewMode = 'list' | 'thumbnail'

export interface FeedSettingsOptions {
  /** Where the choice between rows and tiles is stored. */
  viewModeKey: 'HOME_USED_VIEW_MODE' | 'COMMUNITY_VIEW_MODE'
  /** The tab that the app starts anew at in another language. */
  startPage: string
  /** The panel opens: whatever else lies open closes. */
  onOpen?: () => void
  /** Posts in other languages are wanted: the feed loads anew, once. */
  onFilterChange: () => void
}

const isViewMode = (value: unknown): value is ViewMode => value === 'list' || value === 'thumbnail'

/**
 * Rows or tiles, language of the posts, language of the app, dark or light. Set it up before whatever
 * asks for the feed's first page; the panel is `<FeedSettings :settings="settings" />`.
 */
export function useFeedSettings(options: FeedSettingsOptions) {
  const { viewModeKey, startPage, onOpen, onFilterChange } = options
  const isOpen = ref(false)
  const viewMode = ref<ViewMode>('list')
  const contentLanguage = ref<ContentLanguageFilter>('all')
  const isDark = ref(false)

  function close() {
    isOpen.value = false
  }

  /** The page's own choice arrives here too, as an event. */
  function takeFilter(value: unknown) {
    const filter = normalizeContentLanguageFilter(value)
    if (filter === contentLanguage.value) return
    contentLanguage.value = filter
    onFilterChange()
  }

  const setters: Record<SettingsPanel, (value: string) => void> = {
    viewMode(mode) {
      if (!isViewMode(mode)) return
      viewMode.value = mode
      writeStored(viewModeKey, mode)
    },
    contentLanguage(value) {
      // Another window may have chosen, too.
      const inForce = [contentLanguage.value, getContentLanguageFilter()]
      if (inForce.some((filter) => filter !== value)) switchContentLanguage(value)
    },
    appLanguage(value) {
      close()
      void switchAppLanguage(value, startPage)
    },
  }

  onPageLoad(() => {
    contentLanguage.value = getContentLanguageFilter()
    const mode = readStored(viewModeKey)
    if (isViewMode(mode)) viewMode.value = mode
  })
  // Another page may have changed both, and the tab bar belongs to whoever is on top.
  onPageShow(() => {
    isDark.value = isDarkTheme()
    applyTabBarTheme()
    takeFilter(getContentLanguageFilter())
  })
  onEvent(events.contentLanguage, takeFilter)
  onEvent(events.theme, (mode) => {
    isDark.value = mode === 'dark'
    applyTabBarTheme(mode)
  })

  return reactive({
    isOpen,
    viewMode,
    contentLanguage,
    appLanguage: shownLocale,
    isDark,

    toggle() {
      isOpen.value = !isOpen.value
      if (isOpen.value) onOpen?.()
    },
    close,

    choose: (panel: SettingsPanel, value: string) => setters[panel](value),
    setDark: (dark: boolean) => switchTheme(dark ? 'dark' : 'light'),
  })
}

export type FeedSettings = ReturnType<typeof useFeedSettings>
