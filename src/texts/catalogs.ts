/*
 * Gathers the text sections under their names, splits the result into a Chinese and a Korean
 * catalog, and derives from the same sections the type of the keys that `t` accepts. The chat
 * texts `im` are imported as a type, so their keys count in that type while their content stays
 * out of these catalogs; messages.ts merges it in. Both catalogs come from one object, so a
 * section added there reaches both languages and the key type together.
 */
import { oneLanguage, type TextTree } from './pairs'
import { about } from './sections/about'
import { agriculture } from './sections/agriculture'
import { bindMobile } from './sections/bindMobile'
import { common } from './sections/common'
import { community } from './sections/community'
import { communityPublish } from './sections/communityPublish'
import { communityUI } from './sections/communityUI'
import { deactivate } from './sections/deactivate'
import { friendManage } from './sections/friendManage'
import { grid } from './sections/grid'
import { groupJoinUI } from './sections/groupJoinUI'
import { groupMain } from './sections/groupMain'
import { groupManage } from './sections/groupManage'
import { homeUI } from './sections/homeUI'
import type { im } from './sections/im'
import { index } from './sections/index-section'
import { invite } from './sections/invite'
import { job } from './sections/job'
import { lesson } from './sections/lesson'
import { listDetail } from './sections/listDetail'
import { loadMore } from './sections/loadMore'
import { location } from './sections/location'
import { login } from './sections/login'
import { mall } from './sections/mall'
import { message } from './sections/message'
import { messageCenter } from './sections/messageCenter'
import { mine } from './sections/mine'
import { nearbyDetail } from './sections/nearbyDetail'
import { newsLog } from './sections/newsLog'
import { pages } from './sections/pages'
import { pension } from './sections/pension'
import { pickupManager } from './sections/pickupManager'
import { publish } from './sections/publish'
import { pwdLogin } from './sections/pwdLogin'
import { register } from './sections/register'
import { search } from './sections/search'
import { sell } from './sections/sell'
import { settings } from './sections/settings'
import { smsCode } from './sections/smsCode'
import { tradeAddress } from './sections/tradeAddress'
import { uniFeedback } from './sections/uniFeedback'
import { uniQuickLogin } from './sections/uniQuickLogin'
import { usedCar } from './sections/usedCar'
import { usedDetail } from './sections/usedDetail'
import { usedMemberList } from './sections/usedMemberList'

/**
 * A property name here is the first part of its texts' keys: `mall` holds what
 * `mall.orders.stateFallback` asks for. Renaming one therefore changes all keys below it.
 */
const sections = {
  pages,
  common,
  grid,
  messageCenter,
  tradeAddress,
  index,
  sell,
  search,
  location,
  community,
  publish,
  communityPublish,
  homeUI,
  communityUI,
  groupJoinUI,
  usedDetail,
  usedCar,
  usedMemberList,
  nearbyDetail,
  groupMain,
  groupManage,
  friendManage,
  mall,
  message,
  pickupManager,
  mine,
  pension,
  job,
  lesson,
  agriculture,
  smsCode,
  loadMore,
  uniFeedback,
  settings,
  deactivate,
  about,
  invite,
  login,
  uniQuickLogin,
  pwdLogin,
  register,
  listDetail,
  newsLog,
  bindMobile,
}

/**
 * Builds the union of paths by mapping each name to its path or paths and then indexing the mapped
 * type with its own names.
 */
type KeysOf<Tree> = {
  /**
   * A string or an array ends a path, and any other value is a group to descend into. So `pages`,
   * `title` and `mall` give 'pages.title.mall', while the bare group 'pages.title' is no member of
   * the union.
   */
  [Name in keyof Tree & string]: Tree[Name] extends string | readonly string[]
    ? Name
    : `${Name}.${KeysOf<Tree[Name]>}`
}[keyof Tree & string]

/** The dotted path of every text. */
export type TextKey = KeysOf<typeof sections & { im: typeof im }>

/** Tab titles answer to their whole key as well: bars and the page table name them so. */
const tabTitles = Object.fromEntries(
  Object.entries(pages.title).map(([tab, pair]) => [`pages.title.${tab}`, pair]),
)

/**
 * The flat tab names contain dots and so replace no section: the nested `pages` stays, which a
 * lookup that splits its key at the dots needs.
 */
const pairs = { ...sections, ...tabTitles }

/**
 * Index 0 takes the Chinese half of a pair, so `pages.title.mall` becomes '商城'; a lone string is
 * taken as it is.
 */
export const zhHansCatalog: TextTree = oneLanguage(pairs, 0)
/**
 * Without `sparse`, a pair that lacks its Korean half would still keep its key here, with an empty
 * text.
 */
export const koCatalog: TextTree = oneLanguage(pairs, 1)
