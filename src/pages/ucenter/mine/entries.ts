/*
 * Builds the lists of the member's tab and its drawer: figures, wallet, orders, services and
 * settings. Each function makes its list afresh from the parts known so far and the present
 * language, so a list must be built again when either changes. A part that is absent leaves an
 * empty text, a zero or a shorter list, never an error. Entries only say where they lead; open in
 * useOpening.ts decides between opening the page, asking the question and sending a guest to log
 * in.
 */
import { mallAmountText } from '~/common/amount'
import {
  addressBookPage,
  memberToolsPage,
  myContentPage,
  ordersPage,
  safetyPage,
  settingsPage,
  webPage,
} from '~/common/routes'
import type { IconName } from '~/components/icons'
import { loginConfig } from '~/config/login'
import { t } from '~/texts/translate'
import {
  changeContentLanguageFilter,
  changeLanguage,
  changeTheme,
  currentContentLanguageFilter,
  currentLanguage,
  currentTheme,
} from './choices'
import type { MineParts } from './parts'

/** Something that a tap opens. */
export interface MineEntry {
  /**
   * Unique within one list only: community is both a service card and a quick item of the drawer.
   */
  key: string
  /** A page, or a question. */
  page: string | (() => Promise<unknown>)
  /** Everybody may open it; for the rest guests log in first. */
  forGuests?: boolean
}

export interface MineStatEntry {
  key: string
  label: string
  value: number
}

export interface MineWalletItem extends MineEntry {
  icon?: IconName
  label: string
  /** Empty as long as nobody knows it. */
  value: string
}

export interface MineOrderItem extends MineEntry {
  icon: IconName
  label: string
  count: number
}

/**
 * The satisfies checks that each value is an icon but keeps the exact keys, from which the type of
 * tone is taken. A new kind of card needs its icon here first.
 */
const tones = {
  used: 'tag',
  car: 'car',
  community: 'chat',
  created: 'flag',
  group: 'people',
  lesson: 'book',
  pension: 'bowl',
  agriculture: 'leaf',
  consult: 'question',
  review: 'star',
} as const satisfies Record<string, IconName>

export interface MineServiceCard extends MineEntry {
  tone: keyof typeof tones
  icon: IconName
  label: string
  /**
   * Empty both for a count of 0 and for one that isn't known; isEmpty tells the two apart.
   */
  countText: string
  /** Nothing is in it. */
  isEmpty: boolean
}

export interface MineDrawerItem extends MineEntry {
  icon?: IconName
  label: string
  rightText?: string
}

const HISTORY = '/pages/ucenter/history/history'

/**
 * Without a summary there are no figures at all, so that unknown numbers don't appear as 0.
 */
export const socialStats = ({ summary }: MineParts): MineStatEntry[] =>
  summary
    ? [
        { key: 'following', label: t('mine.profile.following'), value: summary.followingCount },
        { key: 'fans', label: t('mine.profile.fans'), value: summary.friendCount },
        { key: 'liked', label: t('mine.profile.liked'), value: summary.likedCount },
      ]
    : []

export function walletItems({ summary }: MineParts): MineWalletItem[] {
  // The key serves three ends: it names the entry, its text and the mode of the page. A missing
  // summary arrives as undefined and becomes an empty value, while 0 points are known and show as
  // "0".
  const item = (key: 'predeposit' | 'points' | 'coupons', icon: IconName, value?: string) => ({
    key,
    icon,
    label: t(`mine.wallet.${key}`),
    value: value ?? '',
    page: memberToolsPage({ mode: key }),
  })
  // The last item has no figure of its own and opens the same page as the first.
  return [
    item('predeposit', 'wallet', summary && mallAmountText(summary.availablePredeposit)),
    item('points', 'medal', summary && String(summary.points)),
    item('coupons', 'ticket', summary && String(summary.voucherCount)),
    {
      key: 'wallet',
      label: t('mine.wallet.title'),
      value: '',
      page: memberToolsPage({ mode: 'predeposit' }),
    },
  ]
}

export function orderItems({ summary }: MineParts): MineOrderItem[] {
  // The stateType is both the key and the filter in the address, so '2' opens the orders with
  // state_type=2. The count falls back to 0 only when it is undefined, as it is before the summary
  // has come.
  const bought = (icon: IconName, textKey: string, stateType: string, count = 0) => ({
    key: stateType,
    icon,
    label: t(textKey),
    count,
    page: ordersPage({ state_type: stateType }),
  })
  // Sellers' items carry no count. Without a view the address has the scope alone.
  const sold = (icon: IconName, key: 'sellerOrders' | 'sellerItems', view?: 'items') => ({
    key,
    icon,
    label: t(`mine.orders.${key}`),
    count: 0,
    page: ordersPage({ scope: 'seller', view }),
  })
  const tabs = 'mall.orders.tabs.buyer'
  // The five items for buyers are always there and come first. The two for sellers follow only
  // once the summary says that the member has a seller center, so they can appear after the first
  // answer.
  return [
    bought('wallet', `${tabs}.pendingPayment`, '1', summary?.orderNoPayCount),
    bought('box', `${tabs}.pendingShipment`, '2', summary?.orderNoShipmentCount),
    bought('truck', `${tabs}.pendingReceipt`, '3', summary?.orderNoReceiptCount),
    bought('star', 'mine.orders.reviewPendingOrders', '5', summary?.orderNoEvalCount),
    bought('return', 'mine.orders.returnAfterSale', 'refund_return', summary?.returnCount),
    ...(summary?.hasSellerCenter
      ? [sold('shop', 'sellerOrders'), sold('tag', 'sellerItems', 'items')]
      : []),
  ]
}

export function serviceCards(parts: MineParts): MineServiceCard[] {
  // The list has three states. One that isn't known gives no text and isn't empty; a count of 0
  // gives no text but is empty; a count of 7 gives "7". A card that is passed no list therefore
  // never counts as empty.
  const card = (
    tone: keyof typeof tones,
    textKey: string,
    page: string,
    list?: { count: number },
  ): MineServiceCard => ({
    key: tone,
    tone,
    icon: tones[tone],
    label: t(`mine.${textKey}`),
    countText: list?.count ? String(list.count) : '',
    isEmpty: list?.count === 0,
    page,
  })
  // The mode is the one that my content understands, which differs from the tone for some: group
  // opens joinedCafes. Cars have a page of their own.
  const content = (mode: string) => myContentPage({ mode })
  return [
    card('used', 'usedManage', content('used'), parts.used),
    card('car', 'usedCarManage', '/pages/usedCar/manage', parts.car),
    card('community', 'communityPostManage', content('community'), parts.community),
    card('created', 'createdGroupManage', content('createdGroups'), parts.createdGroups),
    card('group', 'joinedCafeManage', content('joinedCafes'), parts.joinedCafes),
    card('lesson', 'lessonManage', content('lesson'), parts.lesson),
    card('pension', 'pensionManage', content('pension'), parts.pension),
    card('agriculture', 'agricultureManage', content('agriculture'), parts.agriculture),
    card('consult', 'mallConsultManage', memberToolsPage({ mode: 'consults' })),
    card('review', 'usedReviewManage', '/pages/ucenter/used-reviews/list'),
  ]
}

export function drawerQuickItems(): MineDrawerItem[] {
  const item = (key: string, icon: IconName, page: string) => ({
    key,
    icon,
    label: t(`mine.quick.${key}`),
    page,
  })
  // Only the recent items are open to guests. They lead to the history page, whereas browseHistory
  // among the rows below leads members to the member tools.
  return [
    item('favorites', 'heart', memberToolsPage({ mode: 'favorites' })),
    { ...item('recent', 'clock', HISTORY), forGuests: true },
    item('cart', 'cart', '/pages/mall/cart/cart'),
    item('consults', 'question', memberToolsPage({ mode: 'consults' })),
    item('address', 'location', addressBookPage),
    item('community', 'chat', myContentPage({ mode: 'community' })),
  ]
}

export function drawerRows(): MineDrawerItem[] {
  // The text is looked up under mine.drawer by the key, unless another textKey is given: general
  // reads mine.drawer.general, but reports reads mine.mallInformManage.
  const row = (key: string, page: MineEntry['page'], textKey = `drawer.${key}`) => ({
    key,
    label: t(`mine.${textKey}`),
    page,
  })
  // Takes whatever row takes, the optional textKey included, and only adds that guests may open
  // it.
  const forAll = (...named: Parameters<typeof row>) => ({ ...row(...named), forGuests: true })
  // The page of the paper is given the same text as the row that leads to it.
  const paper = (key: 'serviceAgreement' | 'privacyPolicy', address: string) =>
    forAll(key, webPage(address, t(`mine.drawer.${key}`)))
  const { serviceUrl, privacyUrl } = loginConfig.agreements
  // The questions are passed as functions, not called, so that they are asked at the tap. Their
  // rightText is read now, however, and shows a new choice only when the rows are built again. The
  // theme row is written out because its text isn't under mine.
  return [
    row('accountSecurity', settingsPage({ type: 'security' })),
    forAll('general', settingsPage({ type: 'general' })),
    { ...forAll('languageSettings', changeLanguage), rightText: currentLanguage() },
    {
      ...forAll('contentSettings', changeContentLanguageFilter),
      rightText: currentContentLanguageFilter(),
    },
    {
      key: 'theme',
      label: t('settings.darkMode'),
      page: changeTheme,
      forGuests: true,
      rightText: currentTheme(),
    },
    row('tradeAddress', '/pages/ucenter/trade-address/trade-address'),
    forAll('safetyManage', safetyPage({})),
    forAll('reports', safetyPage({ mode: 'reports' }), 'mallInformManage'),
    row('browseHistory', memberToolsPage({ mode: 'recent' }), 'stats.browseHistory'),
    forAll('invite', '/pages/ucenter/invite/invite', 'invite'),
    paper('serviceAgreement', serviceUrl),
    paper('privacyPolicy', privacyUrl),
    forAll('about', '/pages/ucenter/about/about'),
  ]
}
