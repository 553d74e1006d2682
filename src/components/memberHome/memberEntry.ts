/*
 * Turns an entry of a member's home into a key, a line of text and the page that a tap opens.
 * Price and page both depend on what `findKind` makes of the entry's type, except that community
 * and activity entries are told by the type itself.
 */
import { formatWanAmount, groupDigits } from '~/common/amount'
import { kindPage, postPage } from '~/common/routes'
import { findKind, type KindName } from '~/config/kinds'
import { localizePlace } from '~/data/bilingual'
import type { MemberHomeItem, MemberHomeTab } from '~/data/memberHome'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { isKorean } from '~/texts/locale'
import { t } from '~/texts/translate'

/**
 * The element type admits undefined so that `includes` takes whatever `findKind` answers;
 * undefined isn't in the list, so an unknown type shows no price.
 */
const priced: readonly (KindName | undefined)[] = [
  ...(['usedThing', 'car', 'flat'] as const),
  ...(['produce', 'lesson', 'restaurant'] as const),
]

/** Groups, posts and shops of the community each count their own ids. */
export const memberEntryKey = ({ type, identity, id }: MemberHomeItem): string =>
  `${type}_${identity}_${id}`

export const memberItemPrice = ({ type, price }: MemberHomeItem): string =>
  priced.includes(findKind(type)) ? formatWanAmount(price, { currency: t('index.currency') }) : ''

/** The second line of an entry, which begins with its price; empty when nothing is known. */
export const memberItemMeta = (item: MemberHomeItem): string =>
  [
    memberItemPrice(item),
    localizePlace(item.regionText),
    item.views > 0 && t('nearbyDetail.clicks', { count: groupDigits(item.views) }),
  ]
    .filter(Boolean)
    .join(' · ')

export async function openMemberHomeItem(item: MemberHomeItem) {
  const { id, commonId, saleScene, type } = item
  if (!id) return
  const kind = findKind(type)
  const { router } = platform()
  // This comes before the kinds. Whatever matches neither branch, unknown types too, opens as a
  // used item, with its type standing in for an empty sale scene.
  if (['community', 'activity'].includes(type.toLowerCase())) await router.openPage(postPage(item))
  else if (kind === 'restaurant' || kind === 'produce' || kind === 'lesson') {
    await router.openPage(kindPage(kind, id))
  } else await openUsedItemDetail({ id, commonId, saleScene: saleScene || type })
}

/**
 * An empty title falls back to the other language, then to the key: with only `titleZh` set,
 * Korean readers see that one.
 */
export function memberTabTitle({ key, titleZh, titleKo }: MemberHomeTab): string {
  return (isKorean() ? titleKo || titleZh : titleZh || titleKo) || key
}
