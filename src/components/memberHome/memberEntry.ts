import { formatWanAmount, groupDigits } from '~/common/amount'
import { localizePlace } from '~/data/bilingual'
import type { MemberHomeItem, MemberHomeTab } from '~/data/memberHome'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { shownLocale } from '~/texts/locale'
import { t } from '~/texts/translate'

const PRICED = [
  ...['used', 'personal_used', 'used_car', 'real_estate'],
  ...['agriculture', 'lesson', 'pension'],
]

/** Groups, posts and shops of the community each count their own ids. */
export const memberEntryKey = ({ type, identity, id }: MemberHomeItem): string =>
  `${type}_${identity}_${id}`

export const memberItemPrice = ({ type, price }: MemberHomeItem): string =>
  PRICED.includes(type.toLowerCase())
    ? formatWanAmount(price, { currency: t('index.currency') })
    : ''

/** The second line of an entry, which begins with its price; empty when nothing is known. */
export const memberItemMeta = (item: MemberHomeItem): string =>
  [
    memberItemPrice(item),
    localizePlace(item.regionText),
    item.views > 0 && t('nearbyDetail.clicks', { count: groupDigits(item.views) }),
  ]
    .filter(Boolean)
    .join(' · ')

/** The page of each kind of entry, with what it is opened by. */
function pathOf({ id, type, postType, identity }: MemberHomeItem): string {
  switch (type.toLowerCase()) {
    case 'pension':
      return `/pages/pension/detail?items_id=${id}`
    case 'agriculture':
      return `/pages/agriculture/detail?items_id=${id}`
    case 'lesson':
      return `/pages/lesson/detail?post_id=${id}`
    case 'community':
    case 'activity': {
      const kind = `postType=${encodeURIComponent(postType)}&identity=${encodeURIComponent(identity)}`
      return `/pages/community/detail/detail?id=${id}&videoId=${id}&${kind}`
    }
    default:
      return ''
  }
}

export async function openMemberHomeItem(item: MemberHomeItem) {
  const { id, commonId, saleScene, type } = item
  if (!id) return
  const path = pathOf(item)
  if (path) await platform().router.openPage(path)
  else await openUsedItemDetail({ id, commonId, saleScene: saleScene || type })
}

export function memberTabTitle({ key, titleZh, titleKo }: MemberHomeTab): string {
  return (shownLocale.value === 'ko' ? titleKo || titleZh : titleZh || titleKo) || key
}
