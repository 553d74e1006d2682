import { asRecord, isRecord, textIn, textOf, type LooseRecord } from '../values'

/** What a member complains of, and whose it is. Ids are texts: the chat service's are no numbers. */
export interface SafetyTarget {
  authorId: string
  authorName: string
  authorKey: string
  contentKey: string
  /** Every name and id that the record knows its author and content by. */
  matchKeys: string[]
  contentId: string
  contentType: string
  contentTitle: string
  contentText: string
  route: string
}

const MEMBER_IDS = [
  ...['authorId', 'author_id', 'memberId', 'member_id', 'sellerMemberId', 'seller_member_id'],
  ...['friendUid', 'friend_uid', 'fromUid', 'from_uid', 'toUid', 'to_uid', 'userId', 'user_id'],
  ...['uid', 'uniUid', 'uni_uid', 'sellerUniUid', 'seller_uni_uid'],
  ...['memberUniUid', 'member_uni_uid'],
]
const SHOP_IDS = ['storeId', 'store_id']
const AUTHOR_IDS = [...MEMBER_IDS, ...SHOP_IDS]
const AUTHOR_NAMES = [
  ...['authorName', 'author_name', 'memberName', 'member_name', 'userName', 'user_name'],
  ...['nickname', 'storeName', 'store_name', 'cafeName', 'cafe_name', 'name'],
]
const CONTENT_IDS = [
  ...['contentId', 'content_id', 'postId', 'post_id', 'itemsId', 'items_id'],
  ...['itemsCommonId', 'items_commonid', 'commonId', 'common_id', 'cafeId', 'cafe_id'],
]

/** Records that describe the author lie beside the content's own fields. */
const PEOPLE = [
  ['seller', 'sellerInfo', 'seller_info'],
  ['store', 'storeInfo', 'store_info'],
  ['member', 'memberInfo', 'member_info'],
  ['user', 'userInfo', 'user_info'],
]

// Plain loops from here on: every card of a feed comes through at every drawing.

function layersOf(record: LooseRecord): LooseRecord[] {
  const holders = isRecord(record.raw) ? [record, record.raw] : [record]
  const layers = [...holders]
  for (const names of PEOPLE) {
    for (const holder of holders) {
      for (const name of names) {
        const person = holder[name]
        if (isRecord(person)) layers.push(person)
      }
    }
  }
  return layers
}

const clean = (value: unknown): string => (value ? textOf(value).trim() : '')

function collect(layers: LooseRecord[], names: readonly string[]): string[] {
  const found: string[] = []
  for (const layer of layers) {
    for (const name of names) {
      const value = layer[name]
      if (value != null && value !== '') found.push(clean(value))
    }
  }
  return found
}

const isId = (id: string) => id !== '' && id !== '0'

/**
 * Who a record is by. Members and shops are both numbered from 1, so the shop's number counts only
 * where no member is named.
 */
export function authorIdsOf(value: unknown): string[] {
  const layers = layersOf(asRecord(value))
  const members = collect(layers, MEMBER_IDS).filter(isId)
  const authors = members.length ? members : collect(layers, SHOP_IDS)
  return [...authors, ...collect(layers, ['_id'])].filter(isId)
}

const CHANNELS: readonly [marks: RegExp, channel: string][] = [
  [/mall|goods|items|product/, 'mall'],
  [/community|local_|cafe|group|business|life|^normal$/, 'community'],
  [/used|personal|estate|car/, 'used'],
  [/chat|conversation/, 'chat'],
]

/** The part of the app that shows content of this type. */
export function channelOf(contentType: string): string {
  const type = contentType.toLowerCase()
  return CHANNELS.find(([marks]) => marks.test(type))?.[1] ?? type
}

/** Reads any record that a page shows: a card, a notice, a stored block. */
export function buildSafetyTarget(value: unknown): SafetyTarget {
  const record = asRecord(value)
  const layers = layersOf(record)
  const [authorId = ''] = [...collect(layers, MEMBER_IDS), ...collect(layers, SHOP_IDS)]
  const [authorName = ''] = collect(layers, AUTHOR_NAMES)
  const [contentId = ''] = collect(layers, [...CONTENT_IDS, 'id'])
  const contentType = textIn(record, 'contentType', 'type', 'identity', 'postType').trim() || 'ugc'
  const authorKey = authorId
    ? `id:${authorId}`
    : `${contentType}:name:${authorName || contentId || 'unknown'}`
  const contentKey = contentId && `content:${contentType}:${contentId}`

  const channel = channelOf(contentType)
  const authorIds = collect(layers, [...AUTHOR_IDS, '_id']).filter(isId)
  const names = [...collect(layers, [...AUTHOR_NAMES, 'title']), authorName].filter(Boolean)
  const contentIds = [...collect(layers, [...CONTENT_IDS, 'cardId', 'id']), contentId].filter(isId)
  const matchKeys = [
    authorKey,
    contentKey,
    ...authorIds.map((id) => `id:${id}`),
    ...names.flatMap((name) => [`${contentType}:name:${name}`, `${channel}:name:${name}`]),
    ...contentIds.flatMap((id) => [`content:${contentType}:${id}`, `content:${channel}:${id}`]),
  ]
  return {
    authorId,
    authorName,
    authorKey,
    contentKey,
    matchKeys: [...new Set(matchKeys)].filter(Boolean),
    contentId,
    contentType,
    contentTitle: textIn(record, 'contentTitle', 'title').trim(),
    contentText: textIn(record, 'contentText', 'desc', 'detailText', 'content').trim(),
    route: textIn(record, 'route').trim(),
  }
}
