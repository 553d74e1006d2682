import { findKind, kinds, type KindName } from '~/config/kinds'
import { platform } from '~/platform/current'

type QueryValue = string | number | undefined

/** Values are encoded here; what is undefined stays out. */
export function withQuery(path: string, query: Readonly<Record<string, QueryValue>>): string {
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value === undefined ? [] : `${name}=${encodeURIComponent(value)}`,
  )
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}

/** A page takes its query in this order, and empty values as none. */
const opens =
  <Query extends object>(path: string) =>
  (query: Query): string =>
    withQuery(
      path,
      Object.fromEntries(Object.entries(query).map(([name, value]) => [name, value || undefined])),
    )

export interface ItemAddress {
  id: number
  commonId?: number
  /** What the backend calls the kind: "used_car" … */
  scene?: string
}

/** The page of a used thing, a car or a flat. */
export const itemPage = ({ id, commonId = 0, scene }: ItemAddress): string =>
  withQuery(kinds.usedThing.page, {
    id,
    common_id: commonId > 0 ? commonId : undefined,
    sale_scene: scene || undefined,
  })

/** The page of any kind that needs no more than its id. */
export const kindPage = (name: KindName, id: number): string =>
  withQuery(kinds[name].page, { [kinds[name].idName]: id })

export interface PostAddress {
  id: number
  cafeId?: number
  postType?: string
  identity?: string
}

/** The page of a post, whatever it is. */
export const postPage = (post: PostAddress, more: Readonly<Record<string, QueryValue>> = {}) => {
  const { id, cafeId = 0, identity = '' } = post
  const postType = post.postType || 'normal'
  return withQuery(kinds.lifePost.page, { id, videoId: id, cafeId, postType, identity, ...more })
}

const meetingPage = (id: number): string =>
  withQuery(kinds.meeting.page, { id, identity: kinds.meeting.wire[0], postType: 'group' })

export const cafePage = (id: number): string =>
  withQuery(kinds.cafe.page, { id, cafeId: id, postType: 'cafe', identity: kinds.cafe.wire[0] })

/**
 * Where an entry of the community opens: a meeting and a cafe on the page of their group. The post
 * type counts only without an identity, since an article can have the post type of its cafe. `more`
 * is for the page of a post alone.
 */
export function communityPage(
  post: PostAddress,
  more?: Readonly<Record<string, QueryValue>>,
): string {
  const kind = findKind(post.identity) ?? findKind(post.postType)
  if (kind === 'cafe') return cafePage(post.cafeId || post.id)
  return kind === 'meeting' ? meetingPage(post.id) : postPage(post, more)
}

export const friendsPage = '/pages/community/friends/manage'
export const groupManagePage = opens<{ cafeId: number; groupId?: number; cafeName?: string }>(
  '/pages/community/group/manage',
)

/** The form for an article in a cafe. */
export const writeArticlePage = opens<{ cafeId: number; cafeName: string }>(kinds.article.form)

/** A form over something that exists. Lessons have a post id, everything else two others. */
export const editPage = (
  name: KindName,
  ids: { post_id: number } | { items_id: number; items_commonid: number },
): string => withQuery(kinds[name].form, { mode: 'edit', ...ids })

/** Where a publish form gets a trade place. */
export const chooseTradePlacePage =
  '/pages/ucenter/trade-address/trade-address?mode=select&source=publish'

export const restaurantManagePage = opens<{ tab?: 'guest'; items_id?: number }>(
  '/pages/pension/manage',
)
export const produceManagePage = opens<{ tab?: 'buyer'; items_id?: number }>(
  '/pages/agriculture/manage',
)
export const lessonManagePage = opens<{ tab?: 'guest'; post_id?: number }>('/pages/lesson/manage')

/** The chat module's page, for a talk that it knows. */
export const chatPage = (id: string): string =>
  withQuery(platform().chat.chatPage, { conversation_id: id })
export const noticesPage = opens<{ type: string }>('/pages/message/list')

export const shopItemPage = (id: number): string => withQuery('/pages/mall/detail', { id })
export const shopChannelPage = opens<{
  mode?: 'category'
  gc_id?: number
  b_id?: number
  brand_name?: string
  store_id?: number | string
  keyword?: string
}>('/pages/mall/channel/channel')
export const shopSearchPage = opens<{ keyword?: string }>('/pages/mall/search/search')
/** Where members look after their delivery addresses. */
export const addressBookPage = '/pages/mall/address/address'
/** Where an order gets its address. */
export const chooseAddressPage = (source: 'detail' | 'checkout' | 'produce'): string =>
  withQuery(addressBookPage, { mode: 'select', source })
/** All reviews of an item, or the form for those of an order. */
export const shopReviewsPage = opens<{ items_id: number } | { order_id: number }>(
  '/pages/mall/reviews/reviews',
)
export const shopConsultsPage = opens<{ items_id: number; title?: string }>(
  '/pages/mall/consults/consults',
)
export const memberToolsPage = opens<{
  mode: 'favorites' | 'recent' | 'consults' | 'predeposit' | 'points' | 'coupons'
  tab?: string
}>('/pages/mall/member-tools/member-tools')
export const orderResultPage = opens<{
  pay_sn: string
  total: string
  payment_status: 'paid' | 'pending'
  out_trade_no?: string
}>('/pages/mall/order-success/order-success')
export const ordersPage = opens<{
  scope?: 'seller'
  view?: 'items'
  state_type?: string
  auto_pay?: 1
  pay_sn?: string
}>('/pages/mall/orders/orders')
export const orderPage = opens<{ order_id: number; scope?: 'seller' }>(
  '/pages/mall/order-detail/order-detail',
)

export const myContentPage = opens<{
  mode: string
  target_id?: number
  target_common_id?: number
  target_type?: string
  edit?: 1
}>('/pages/ucenter/my-content/list')
export const safetyPage = opens<{ mode?: 'reports' }>('/pages/ucenter/safety/safety')
export const settingsPage = opens<{
  type?: 'general' | 'security'
  resumePayment?: 1
  resumeAction?: string
}>('/pages/ucenter/settings/settings')

export const webPage = (url: string, title = ''): string =>
  withQuery('/pages/common/webview/webview', { url, title })
