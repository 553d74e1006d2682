/*
 * Lists what the feed settings offer: for each panel a title and its options, and for each option
 * a value, a text key and an icon. The values are those that `choose` in `useFeedSettings` takes,
 * so a change here needs a look at the setters there.
 */
import type { TextKey } from '~/texts/catalogs'

/**
 * Both `settingsPanels` and the setters of `useFeedSettings` are records over these names, so a
 * new name does not compile until each has an entry for it.
 */
export type SettingsPanel = 'viewMode' | 'contentLanguage' | 'appLanguage'

interface Option {
  /**
   * A plain string that the compiler does not compare with the setters: a view mode other than
   * "list" or "thumbnail" would be ignored when chosen.
   */
  value: string
  textKey: TextKey
  icon: keyof typeof optionIcons
}

interface Panel {
  titleKey: TextKey
  options: readonly Option[]
}

/** Lines in a square of 24 points. */
export const optionIcons = {
  list: 'M4.5 6.5h.01M4.5 12h.01M4.5 17.5h.01M9 6.5h11M9 12h11M9 17.5h11',
  images: 'M4.5 4.5h6v6h-6zM13.5 4.5h6v6h-6zM4.5 13.5h6v6h-6zM13.5 13.5h6v6h-6z',
  chat: 'M4 5h16v11.5h-9L7 20v-3.5H4z',
  chatboxes: 'M3.5 4h12v8.5H9L6 15v-2.5H3.5zM18.5 8.5h2V17h-2v2.5L15.5 17H10',
} as const

/** In the order of the panel's rows. */
export const settingsPanels: Readonly<Record<SettingsPanel, Panel>> = {
  viewMode: {
    titleKey: 'homeUI.settings.thumbnailSetting',
    options: [
      { value: 'list', textKey: 'homeUI.viewModes.list', icon: 'list' },
      { value: 'thumbnail', textKey: 'homeUI.viewModes.thumbnail', icon: 'images' },
    ],
  },
  contentLanguage: {
    titleKey: 'homeUI.settings.contentLanguage',
    options: [
      { value: 'all', textKey: 'settings.contentLanguages.all', icon: 'list' },
      { value: 'zh', textKey: 'settings.contentLanguages.chineseOnly', icon: 'chat' },
      { value: 'ko', textKey: 'settings.contentLanguages.koreanOnly', icon: 'chatboxes' },
    ],
  },
  appLanguage: {
    titleKey: 'homeUI.settings.appLanguage',
    options: [
      { value: 'zh-Hans', textKey: 'settings.languages.chineseSimple', icon: 'chat' },
      { value: 'ko', textKey: 'settings.languages.korean', icon: 'chatboxes' },
    ],
  },
}
