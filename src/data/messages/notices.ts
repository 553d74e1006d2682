import { v1Request } from '~/common/v1Api'
import { normalizeMessageMediaUrl } from '../media'
import { memberDisplayName } from '../names'
import { isOwnSafetyTarget } from '../safety/matching'
import {
  asRecord,
  fields,
  filledIn,
  firstText,
  numberIn,
  parseJsonArray,
  recordIn,
  textIn,
  toBool,
} from '../values'
import { MESSAGE_CENTER } from './summary'

/** What a notice is about, with the field names that `data/safety` uses for reports and blocks. */
interface NoticeContent {
  contentType: string
  contentId: string
  contentTitle: string
  contentText: string
  /** Empty for a notice that names nobody. */
  authorId: string
  /** The number of a shop. It must not be taken for a member's: some member has the same one. */
  storeId: string
  authorName: string
  route: string
}

export interface MessageNotice extends NoticeContent {
  id: string
  title: string
  preview: string
  /** As the backend words it. */
  time: string
  unread: boolean
  unreadCount: number
  /** The page that the notice opens; empty for a notice without one. */
  url: string
  image: string
  /** The button of the notice. Without one, the label is empty. */
  action: { label: string; url: string }
  /** What neighbours have written can be reported, and its author blocked if the notice names one. */
  isReportable: boolean
  isBlockable: boolean
}

const SOURCES: Readonly<Record<string, string>> = {
  meeting: 'local_group',
  life: 'local_life',
  business: 'local_business',
  cafe: 'community_cafe',
}
const POST_TYPES: Readonly<Record<string, string>> = {
  group: 'local_group',
  business: 'local_business',
}

function communityType(notice: unknown): string {
  const type = textIn(notice, 'contentType')
  return (
    textIn(notice, 'identity') ||
    POST_TYPES[textIn(notice, 'postType')] ||
    (type === 'normal' ? '' : type) ||
    'community'
  )
}

/** What kind of content a notice is about, by what it says and where it leads. */
function resolveMessageContentType(route: string, notice: unknown): string {
  const source = SOURCES[textIn(notice, 'source_type', 'sourceType').trim()]
  if (source) return source
  if (route.includes('/pages/community/')) return communityType(notice)
  if (route.includes('/pages/home/detail/')) return 'used'
  if (route.includes('/pages/mall')) return 'mall'
  return textIn(notice, 'type') || 'message'
}

const SHOP_IDS = ['items_id', 'itemsId', 'goods_id', 'goodsId', 'id']
const CONTENT_IDS = [
  ...['id', 'videoId', 'article_id', 'articleId'],
  ...['cafeId', 'items_id', 'itemsId'],
]

/** The id in the address of the content. */
function extractMessageContentId(route: string, contentType: string): string {
  const query = Object.fromEntries(new URLSearchParams(route.split('?')[1] ?? ''))
  return filledIn(query, ...(contentType.includes('mall') ? SHOP_IDS : CONTENT_IDS))
}

/** Categories whose notices are all about what neighbours write. */
const NEIGHBOURS = ['community', 'activity']

export function toNotice(value: unknown, category: string): MessageNotice {
  const text = (...names: string[]) => firstText(...fields(value, ...names))
  const id = filledIn(value, 'id')
  const [title, preview, url] = [text('title'), text('preview'), text('url')]
  const route = text('route') || url
  const kind = resolveMessageContentType(url, value)
  const contentId = filledIn(value, 'contentId', 'sourceId') || extractMessageContentId(url, kind)
  const item = recordIn(value, 'item', 'trade_item', 'tradeItem')
  const cover = [
    ...fields(value, 'image', 'cover'),
    ...fields(item, 'cover', 'image', 'trade_item_cover'),
    ...fields(value, 'avatar'),
  ]
  const content: NoticeContent = {
    // Without an id of the content, the notice itself is reported. Its number must not be read as
    // that of a post.
    contentType: contentId ? kind : 'message',
    contentId: contentId || id,
    contentTitle: text('contentTitle') || title,
    contentText: text('contentText') || preview,
    authorId: filledIn(value, 'authorId', 'memberId'),
    storeId: filledIn(value, 'storeId'),
    authorName: memberDisplayName(
      {
        nickname: text('nickname', 'memberTruename', 'member_truename'),
        member_name: text('authorName', 'memberName', 'storeName'),
      },
      '',
    ),
    route,
  }
  const isReportable =
    (NEIGHBOURS.includes(category) ||
      (url || route).includes('/pages/community/') ||
      /community|local_|group|business|life/i.test(kind)) &&
    !isOwnSafetyTarget(content)
  return {
    ...content,
    id,
    title,
    preview,
    time: filledIn(value, 'display_time'),
    unread: toBool(asRecord(value).unread),
    unreadCount: numberIn(value, 'unread_count'),
    url,
    image: cover.map(normalizeMessageMediaUrl).find(Boolean) ?? '',
    action: {
      label: text('button_text', 'action_text', 'buttonLabel'),
      url: text('action_url', 'button_url', 'url', 'route'),
    },
    isReportable,
    isBlockable: isReportable && Boolean(content.authorId || content.storeId || content.authorName),
  }
}

/** No more notices than these are asked for and shown. */
export const MOST_NOTICES = 30

/** The newest notices of a category. */
export async function fetchNotices(category: string): Promise<MessageNotice[]> {
  const params = { type: category, page: 1, page_size: MOST_NOTICES }
  const { data } = await v1Request(MESSAGE_CENTER, 'items', params, { withAuth: true })
  return parseJsonArray(asRecord(data).items).map((row) => toNotice(row, category))
}
