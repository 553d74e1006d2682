export const appName = 'Kelmo'

export const appRelease = { name: '2.5.38', code: 1783069038 }

/** Where the app starts: the first tab, without a query. */
export const entryRoute = 'pages/home/index'

/** In milliseconds, for calls that name no time-out of their own. */
export const networkTimeout = 60000

/**
 * A value that begins with "@" names a theme variable and follows the theme; a text between percent
 * signs is a catalog key and follows the language.
 */
export const pageDefaults = {
  title: 'pardix',
  background: '@backgroundColor',
  barBackground: '@navigationBarBackgroundColor',
  barText: '@navigationBarTextStyle',
}

export const tabBar = {
  color: '@tabBarColor',
  selectedColor: '@tabBarSelectedColor',
  border: '@tabBarBorderStyle',
  background: '@tabBarBackgroundColor',
  /** Icons are named by the theme, in the same order. */
  items: [
    { route: 'pages/home/index', text: '%pages.title.home%' },
    { route: 'pages/community/community', text: '%pages.title.community%' },
    { route: 'pages/mall/mall', text: '%pages.title.mall%' },
    { route: 'pages/message/message', text: '%pages.title.message%' },
    { route: 'pages/ucenter/ucenter', text: '%pages.title.mine%' },
  ],
}
