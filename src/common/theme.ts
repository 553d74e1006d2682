import { ref, watch, type Ref } from 'vue'
import { events } from '~/config/signals'
import { TAB_BAR_ICON_KEYS, THEME_VARIABLES, type ThemeMode } from '~/config/theme'
import { platform } from '~/platform/current'
import { onEvent, onPageShow, usePage } from '~/platform/page'
import { readStored, writeStored } from '~/platform/store'

export type ThemePreference = 'system' | ThemeMode

const PREFERENCE = 'APP_DARK_MODE'

const isMode = (value: unknown): value is ThemeMode => value === 'light' || value === 'dark'

const normalizeThemePreference = (value: unknown): ThemePreference =>
  isMode(value) ? value : 'system'

export const getThemePreference = (): ThemePreference =>
  normalizeThemePreference(readStored(PREFERENCE))

export function saveThemePreference(value: unknown): ThemePreference {
  const preference = normalizeThemePreference(value)
  writeStored(PREFERENCE, preference)
  return preference
}

function deviceTheme(): ThemeMode {
  try {
    const { osTheme, theme, hostTheme, appTheme, uiStyle } = platform().device.deviceInfo()
    const told = [osTheme, theme, hostTheme, appTheme, uiStyle].map((each) => each?.toLowerCase())
    return told.find(isMode) ?? 'light'
  } catch {
    return 'light'
  }
}

/** The theme in force. Without a mode the stored preference decides; "system" asks the device. */
export function resolveTheme(mode?: unknown): ThemeMode {
  const preference = normalizeThemePreference(mode || getThemePreference())
  return preference === 'system' ? deviceTheme() : preference
}

export const isDarkTheme = (mode?: unknown): boolean => resolveTheme(mode) === 'dark'

/**
 * Only where code must know: the shell marks every page of the dark theme with `theme-dark`. Follows a
 * change of theme at once on the page that brings it about, on others when they show again.
 */
export function useDarkMode(): Ref<boolean> {
  const dark = ref(isDarkTheme())
  const follow = () => {
    dark.value = isDarkTheme()
  }
  onPageShow(follow)
  onEvent(events.theme, follow)
  return dark
}

type ColorByTheme = Readonly<Record<ThemeMode, string>>

/** Gives a page its own ground, and its bar the same colour or one of its own, in either theme. */
export function usePageColors(ground: ColorByTheme, bar: ColorByTheme = ground): Ref<boolean> {
  const { bars } = usePage()
  const dark = useDarkMode()

  function paint() {
    const theme = dark.value ? 'dark' : 'light'
    const below = ground[theme]
    applyTwice(() => {
      bars.setColors(dark.value ? '#ffffff' : '#000000', bar[theme])
      bars.setBackground(below, below, below)
    })
  }

  onPageShow(paint)
  watch(dark, paint)
  return dark
}

export interface RepeatOptions {
  repeat?: boolean
  /** In milliseconds; 80 unless given. */
  delay?: number
}

/** A shell that is still moving pages can lose the first colours. */
function applyTwice(apply: () => void, { repeat = true, delay }: RepeatOptions = {}) {
  apply()
  if (repeat) setTimeout(apply, delay || 80)
}

const topPageId = () => platform().router.pageStack().at(-1)?.id

/** Colours the bar of the page that is on top now, and the status bar while it stays there. */
export function applyNavigationBarTheme(mode?: unknown, options: RepeatOptions = {}): ThemeMode {
  const theme = resolveTheme(mode)
  const { navigationBarTextStyle, navigationBarBackgroundColor: background } =
    THEME_VARIABLES[theme]
  const front = navigationBarTextStyle === 'white' ? '#ffffff' : '#000000'
  const { bars } = platform()
  const page = bars.topPage()
  const pageId = topPageId()
  applyTwice(() => {
    page?.setColors(front, background)
    if (topPageId() !== pageId) return
    bars.setStatusBar?.({ text: theme === 'dark' ? 'light' : 'dark', background })
  }, options)
  return theme
}

export function applyTabBarTheme(mode?: unknown): ThemeMode {
  const theme = resolveTheme(mode)
  const variables = THEME_VARIABLES[theme]
  const { bars } = platform()
  bars.setTabBarStyle?.({
    color: variables.tabBarColor,
    selectedColor: variables.tabBarSelectedColor,
    background: variables.tabBarBackgroundColor,
    border: variables.tabBarBorderStyle,
  })
  TAB_BAR_ICON_KEYS.forEach(({ icon, selectedIcon }, index) => {
    bars.setTabItem?.(index, { icon: variables[icon], selectedIcon: variables[selectedIcon] })
  })
  return theme
}

/** Puts a theme into force everywhere that the shell draws. */
export function applyAppTheme(mode?: unknown): ThemeMode {
  const theme = resolveTheme(mode)
  const { bars } = platform()
  bars.setAppTheme(theme)
  bars.setUiStyle?.(theme)
  applyNavigationBarTheme(theme)
  applyTabBarTheme(theme)
  const background = THEME_VARIABLES[theme].tabBarPagebackgroundColorContent
  bars.topPage()?.setBackground(background, background, background)
  return theme
}

export function applyPageBackgroundTheme(
  dark: boolean,
  options: RepeatOptions & { lightColor?: string; darkColor?: string } = {},
) {
  const { lightColor = '#F7F7F8', darkColor = '#0F1115' } = options
  const color = dark ? darkColor : lightColor
  const page = platform().bars.topPage()
  applyTwice(() => page?.setBackground(color, color, color), options)
}
