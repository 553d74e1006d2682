/**
 * Keeps one set of window and tab bar settings for each theme mode, all of them strings. The light
 * set comes first and is the model: the names of its keys become the type that the dark set has to
 * fill and that the list of tab icons may draw on. A reader picks a set by mode and then a value
 * by name, and goes through the tab list to find which two values belong to which tab.
 */
export type ThemeMode = 'light' | 'dark'

/**
 * Left without a type of its own so that its exact keys can be read off below. Annotated as a
 * record of plain strings, it would let misspelt names through everywhere else.
 */
const light = {
  /** "white" gives white titles and buttons, anything else black ones. */
  navigationBarTextStyle: 'black',
  navigationBarBackgroundColor: '#FFFFFF',
  backgroundColorContent: '#FFFFFF',
  tabBarPagebackgroundColorContent: '#F7F7F8',
  backgroundColor: '#FFFFFF',
  /** What the shell draws on the window's ground, as the mark of a pull-down. */
  backgroundTextStyle: 'dark',
  tabBarColor: '#6B6F76',
  tabBarSelectedColor: '#2F7D6D',
  tabBarBorderStyle: 'black',
  tabBarBackgroundColor: '#FFFFFF',
  tabBarIndexIconPath: 'static/icons/ershou.png',
  tabBarIndexSelectedIconPath: 'static/icons/ershouHL.png',
  tabBarComIconPath: 'static/icons/shequ.png',
  tabBarComSelectedIconPath: 'static/icons/shequHL.png',
  tabBarMallIconPath: 'static/icons/shop.png',
  tabBarMallSelectedIconPath: 'static/icons/shopHL.png',
  tabBarMessageIconPath: 'static/icons/msg.png',
  tabBarMessageSelectedIconPath: 'static/icons/msgHL.png',
  tabBarMineIconPath: 'static/icons/my.png',
  tabBarMineSelectedIconPath: 'static/icons/myGreenHL.png',
}

/**
 * A key added to the light set joins this union at once, and the dark set then fails to compile
 * until it has the key as well.
 */
export type ThemeVariable = keyof typeof light
/**
 * Checks names alone: the values are plain strings, so the compiler doesn't notice a mistyped
 * colour or icon path.
 */
export type ThemeVariables = Readonly<Record<ThemeVariable, string>>

/**
 * The light entry is the very object above, not a copy, and read-only to the compiler alone: a
 * write forced past the types would change both.
 */
export const THEME_VARIABLES: Readonly<Record<ThemeMode, ThemeVariables>> = {
  light,
  dark: {
    navigationBarTextStyle: 'white',
    navigationBarBackgroundColor: '#0F1115',
    backgroundColorContent: '#0F1115',
    tabBarPagebackgroundColorContent: '#16181D',
    backgroundColor: '#16181D',
    backgroundTextStyle: 'light',
    tabBarColor: '#9AA0A6',
    tabBarSelectedColor: '#5FB3A2',
    tabBarBorderStyle: 'black',
    tabBarBackgroundColor: '#0F1115',
    // The first tab's pair is drawn to stand on both grounds.
    tabBarIndexIconPath: 'static/icons/ershou.png',
    tabBarIndexSelectedIconPath: 'static/icons/ershouHL.png',
    tabBarComIconPath: 'static/icons/dkshequ.png',
    tabBarComSelectedIconPath: 'static/icons/dkshequHL.png',
    tabBarMallIconPath: 'static/icons/dkshop.png',
    tabBarMallSelectedIconPath: 'static/icons/dkshopHL.png',
    tabBarMessageIconPath: 'static/icons/dkmsg.png',
    tabBarMessageSelectedIconPath: 'static/icons/dkmsgHL.png',
    tabBarMineIconPath: 'static/icons/dkmy.png',
    tabBarMineSelectedIconPath: 'static/icons/dkmyGreenHL.png',
  },
}

/** The five tabs in their order, each with the variables of its two icons. */
export const TAB_BAR_ICON_KEYS = [
  { icon: 'tabBarIndexIconPath', selectedIcon: 'tabBarIndexSelectedIconPath' },
  { icon: 'tabBarComIconPath', selectedIcon: 'tabBarComSelectedIconPath' },
  { icon: 'tabBarMallIconPath', selectedIcon: 'tabBarMallSelectedIconPath' },
  { icon: 'tabBarMessageIconPath', selectedIcon: 'tabBarMessageSelectedIconPath' },
  { icon: 'tabBarMineIconPath', selectedIcon: 'tabBarMineSelectedIconPath' },
] as const satisfies readonly { icon: ThemeVariable; selectedIcon: ThemeVariable }[]
