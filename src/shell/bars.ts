import { computed, reactive, ref, watchEffect } from 'vue'
import { appName, tabBar } from '~/config/app'
import { TAB_BAR_ICON_KEYS, THEME_VARIABLES, type ThemeMode } from '~/config/theme'
import type { Bars, TabBarStyle } from '~/platform/bars'
import { t } from '~/texts/translate'
import type { PageStack } from './pageStack'

const theme = ref<ThemeMode>('light')
export const isDark = computed(() => theme.value === 'dark')

/** A value of the tables as it is now: "@name" stands for a theme variable. */
export function themed(value: string): string {
  const variables: Readonly<Record<string, string>> = THEME_VARIABLES[theme.value]
  return value.startsWith('@') ? (variables[value.slice(1)] ?? '') : value
}

/** A text of the tables in the current language: "%key%" stands for a catalog text. */
export const titled = (text: string): string => (/^%.+%$/.test(text) ? t(text.slice(1, -1)) : text)

export const frontColor = (text: string): string =>
  /^(white|#fff(fff)?)$/i.test(themed(text)) ? '#ffffff' : '#000000'

interface TabLook {
  icon?: string
  selectedIcon?: string
  badge: string
}

/** The bars around the pages of a stack, and what the tab bar shows. */
export function createBars({ top }: PageStack) {
  const ownStyle = ref<TabBarStyle>()
  const tabs = reactive<TabLook[]>(tabBar.items.map(() => ({ badge: '' })))

  const bars: Bars = {
    topPage: () => top.value?.context.bars,
    setTabBarStyle(style) {
      ownStyle.value = style
    },
    setTabItem(index, icons) {
      if (tabs[index]) Object.assign(tabs[index], icons)
    },
    setTabBadge(index, text) {
      if (tabs[index]) tabs[index].badge = text
    },
    setAppTheme(mode) {
      document.documentElement.classList.toggle('theme-dark', mode === 'dark')
      if (mode === theme.value) return
      theme.value = mode
      // Colours and icons set for the other theme end with it.
      ownStyle.value = undefined
      for (const tab of tabs) Object.assign(tab, { icon: undefined, selectedIcon: undefined })
    },
  }

  // The browser's own frame follows the page on top.
  watchEffect(() => {
    const look = top.value?.look
    const title = look ? titled(look.title) : ''
    document.title = title && title !== appName ? `${title} · ${appName}` : appName
    const color = themed(look?.barBackground ?? '@navigationBarBackgroundColor')
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', color)
  })

  return {
    bars,
    tabBarStyle: computed<TabBarStyle>(() => {
      const { color, selectedColor, background, border } = ownStyle.value ?? tabBar
      return {
        color: themed(color),
        selectedColor: themed(selectedColor),
        background: themed(background),
        border: themed(border),
      }
    }),
    tabs: computed(() =>
      tabBar.items.map(({ route, text }, index) => {
        const own = tabs[index]
        const { icon, selectedIcon } = TAB_BAR_ICON_KEYS[index]!
        return {
          route,
          text: titled(text),
          badge: own?.badge ?? '',
          icon: own?.icon ?? themed(`@${icon}`),
          selectedIcon: own?.selectedIcon ?? themed(`@${selectedIcon}`),
        }
      }),
    ),
  }
}
