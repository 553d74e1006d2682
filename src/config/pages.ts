import { pageDefaults, tabBar } from './app'

/**
 * One button in a page's bar. All fields are optional, so the type accepts a button with neither
 * text nor kind; in the table each one has exactly one of the two.
 */
export interface BarButton {
  /** A text, or a catalog key between percent signs; the share button has none. */
  text?: string
  kind?: 'share'
  side?: 'left' | 'right'
  color?: string
  /**
   * Can be missing beside a color: the button of the consults page names none.
   */
  pressedColor?: string
  /**
   * A CSS length with its unit, such as "13px", as is the width.
   */
  fontSize?: string
  width?: string
}

/**
 * What is known of a page before it opens. Flags left out stay undefined rather than false,
 * because pageDefaults names only the title and the colours.
 */
export interface PageEntry {
  /** Without a leading slash. */
  route: string
  /** A text, or a catalog key between percent signs; empty where the page sets its own. */
  title: string
  /** The page draws its own bar under the status bar. */
  customBar?: boolean
  /** The bar lies transparent over the page's top and turns opaque as the page scrolls. */
  transparentBar?: boolean
  /**
   * Like the other colours, either a plain value or a theme variable that begins with "@". No page
   * in the table sets its own, so all take the one in pageDefaults.
   */
  barBackground: string
  /** "white", or anything else for black. */
  barText: string
  /** Shows until the page applies a ground of its own. */
  background: string
  pullDown?: boolean
  buttons?: readonly BarButton[]
  /** Off: a swipe from the screen's edge doesn't leave the page. */
  swipeBack?: boolean
  /** Opens for members only; others come to the login page first. */
  needsLogin?: boolean
  /** Its address tells of whoever opened it: the page begins without one for the next member. */
  ownAddress?: boolean
}

/**
 * What a page may say beyond its route and title. These two are arguments of page(), which would
 * overwrite them in a style anyway.
 */
type PageStyle = Partial<Omit<PageEntry, 'route' | 'title'>>

/**
 * Later spreads win: first the defaults, then the style, then route and title. The video recorder
 * passes only swipeBack and so keeps the default colours. A title left out becomes the default
 * one, but an empty string stays empty, as for the chat page, since default arguments replace
 * undefined alone. A style key that is set to undefined would wipe out its default.
 */
const page = (
  route: string,
  title: string = pageDefaults.title,
  style: PageStyle = {},
): PageEntry => ({
  ...pageDefaults,
  ...style,
  route,
  title,
})

/**
 * Shared by many rows. page() copies its fields into a new entry, so rows that spread it and add a
 * background don't affect the others.
 */
const customBar = { customBar: true }
/**
 * The dark ground replaces the theme's, so it stays the same in every theme. Pages that set
 * transparentBar by themselves keep the default ground.
 */
const overPictures = { transparentBar: true, background: '#0b0b0c' }

/** Every page that can be opened. The first one is where the app starts. */
export const pageTable: readonly PageEntry[] = [
  page('pages/home/index', '%pages.title.home%', { ...customBar, background: '#0b0b0c' }),
  page('pages/home/detail/detail', '%usedDetail.pageTitle%', { transparentBar: true }),
  page('pages/home/detail/comments', '%usedDetail.comment%', { background: '#f4f7f5' }),
  page('pages/home/search/search', '%homeUI.searchTitle%'),
  page('pages/home/member/list', '%usedMemberList.pageTitle%'),

  page('pages/community/community', '%pages.title.community%', {
    ...customBar,
    background: '#0b0b0c',
  }),
  page('pages/community/detail/detail', '%nearbyDetail.pageTitle%'),
  page('pages/community/group/main', '%groupMain.pageTitle%'),
  page('pages/community/group/manage', '%groupManage.pageTitle%'),
  page('pages/community/friends/manage', '%friendManage.title%'),

  page('pages/publish/tutoring/form', '%publish.pages.tutoring%'),
  page('pages/publish/agriculture/form', '%publish.pages.agriculture%'),
  page('pages/publish/realEstate/form', '%publish.pages.realEstate%'),
  page('pages/publish/usedCar/form', '%publish.pages.usedCar%'),
  page('pages/publish/pension/form', '%publish.pages.pension%'),
  page('pages/publish/main/form', '%publish.pages.main%'),
  page('pages/publish/video-recorder', '%publish.recorder.pageTitle%', { swipeBack: false }),

  page('pages/community-publish/postMain/form', '%communityPublish.pages.postMain%'),
  page('pages/community-publish/cafePost/form', '%communityPublish.pages.cafePost%'),
  page('pages/community-publish/groupCreate/form', '%communityPublish.pages.groupCreate%'),
  page('pages/community-publish/groupJoin/form', '%groupJoinUI.pageTitle%'),
  page('pages/community-publish/business/form', '%communityPublish.pages.business%'),

  page('pages/pension/list', '%pension.list.pageTitle%'),
  page('pages/pension/detail', '%pension.detail.pageTitle%', overPictures),
  page('pages/pension/manage', '%pension.manage.pageTitle%', {
    buttons: [
      {
        text: '%pension.manage.browseNative%',
        side: 'right',
        color: '#9fd8cc',
        pressedColor: '#d7ebe5',
        fontSize: '13px',
        width: '48px',
      },
    ],
  }),
  page('pages/agriculture/list', '%agriculture.list.pageTitle%'),
  page('pages/agriculture/detail', '%agriculture.detail.pageTitle%', overPictures),
  page('pages/agriculture/manage', '%agriculture.manage.pageTitle%'),
  page('pages/usedCar/list', '%usedCar.list.pageTitle%'),
  page('pages/usedCar/manage', '%usedCar.manage.pageTitle%'),
  page('pages/lesson/list', '%lesson.list.pageTitle%'),
  page('pages/lesson/detail', '%lesson.detail.pageTitle%', overPictures),
  page('pages/lesson/manage', '%lesson.manage.pageTitle%'),

  page('pages/message/message', '%pages.title.message%', { ...customBar, background: '#f4f7f5' }),
  page('pages/message/list', '%pages.title.message%', { ...customBar, background: '#f4f7f5' }),
  page('pages/common/webview/webview', '%mall.pages.webview%'),

  page('pages/mall/mall', '%pages.title.mall%', { ...customBar, pullDown: true }),
  page('pages/mall/channel/channel', '%mall.pages.channel%', customBar),
  page('pages/mall/search/search', '%mall.pages.search%'),
  page('pages/mall/detail', '%mall.pages.detail%', {
    transparentBar: true,
    buttons: [{ kind: 'share', side: 'right' }],
  }),
  page('pages/mall/address/address', '%mall.pages.address%', customBar),
  page('pages/ucenter/trade-address/trade-address', '%tradeAddress.title%'),
  page('pages/mall/reviews/reviews', '%mall.pages.reviews%'),
  page('pages/mall/consults/consults', '%mall.pages.consults%', {
    buttons: [
      { text: '%mall.detail.consultTitle%', side: 'right', color: '#2f7d6d', fontSize: '14px' },
    ],
  }),
  page('pages/mall/cart/cart', '%mall.pages.cart%'),
  page('pages/mall/member-tools/member-tools', '%mall.pages.memberTools%'),
  page('pages/mall/point-mall/point-mall', '%mall.pointMall.title%'),
  page('pages/mall/checkout/checkout', '%mall.pages.checkout%'),
  page('pages/mall/order-success/order-success', '%mall.pages.success%', { ownAddress: true }),
  page('pages/mall/orders/orders', '%mall.pages.orders%'),
  page('pages/mall/order-detail/order-detail', '%mall.pages.orderDetail%'),

  page('pages/ucenter/ucenter', '%pages.title.mine%', { ...customBar, background: '#f3f5f7' }),
  page('pages/ucenter/support/support', '%mine.support.pageTitle%', {
    ...customBar,
    background: '#f4f5f8',
  }),
  page('pages/ucenter/pickup-manager/pickup-manager', '%pickupManager.title%'),
  page('pages/ucenter/my-content/list', '%mine.myContent.pageTitle%'),
  page('pages/ucenter/used-reviews/list', '%mine.usedReviews.title%'),
  page('pages/ucenter/history/history', '%mine.history.title%', {
    buttons: [
      {
        text: '%mine.history.clear%',
        side: 'right',
        color: '#55d8a2',
        pressedColor: '#8ff0cb',
        fontSize: '14px',
      },
    ],
  }),
  page('pages/ucenter/update/update', '%mine.update.title%'),
  page('pages/ucenter/safety/safety', '%mine.safety.title%'),
  page('pages/ucenter/settings/settings', '%settings.navigationBarTitle%'),
  page('pages/ucenter/read-news-log/read-news-log', '%newsLog.navigationBarTitle%', {
    pullDown: true,
  }),
  page('pages/ucenter/about/about', '%about.title%', {
    buttons: [{ kind: 'share', side: 'right' }],
  }),
  page('pages/ucenter/invite/invite', '', customBar),

  page('pages/agreement/agreement', '', { ...customBar, swipeBack: false }),
  page('pages/chat/chat', '', { ownAddress: true }),
  page('pages/chat/list', '%messageCenter.allChats%', { needsLogin: true }),
  page('pages/account/login', '%settings.login%'),
  page('pages/account/register', ''),
  page('pages/account/profile', '%mine.drawer.myInfo%', { needsLogin: true }),
  page('pages/account/password', '%settings.changePassword%'),
]

/**
 * Keyed by the exact route. Should a route stand in the table twice, the later row would win here
 * without an error.
 */
const entries = new Map(pageTable.map((entry) => [entry.route, entry]))

/**
 * Takes the route without leading slash or query: "pages/pension/detail" is found,
 * "/pages/pension/detail" is not. Addresses in kinds.ts begin with a slash, which has to go first.
 * An unknown route gives undefined.
 */
export const findPage = (route: string): PageEntry | undefined => entries.get(route)

/**
 * Asks tabBar, not the page table, and compares whole routes: "pages/community/community" is a
 * tab, "pages/community/detail/detail" is not.
 */
export const isTabPage = (route: string): boolean => tabBar.items.some((tab) => tab.route === route)
