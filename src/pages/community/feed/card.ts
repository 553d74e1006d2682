import { joinTexts } from '~/components/listing/texts'
import {
  coverSeed,
  normalizeCommunityCover,
  pickDefaultCommunityCover,
} from '~/components/community/covers'
import { findKind } from '~/config/kinds'
import type { CommunityTarget } from '~/config/signals'
import { cafeTag } from '~/data/community/entry'
import { entryKey, type NeighborhoodFeedItem } from '~/data/community/feed/item'
import { targetOf } from '~/data/community/target'
import { t } from '~/texts/translate'

/** An entry of the neighbourhood with its texts as the screen prints them. */
export interface CommunityCard extends NeighborhoodFeedItem {
  cardId: string
  /** What reports call it. */
  contentType: string
  /** Without one there is nothing to like or to comment on. */
  target?: CommunityTarget
  /** For a picture that can't be had. */
  defaultCover: string
  placeText: string
  /** Members of a meeting, views of everything else. */
  countText: string
  typeText: string
  /** What a search looks through, in lower case. */
  searchText: string
  /** What it says of the place where it is. */
  placeWords: string
}

/** What each kind is called in the catalog. */
const typeKeys = {
  business: 'business',
  meeting: 'group',
  cafe: 'cafe',
  article: 'cafe',
  lifePost: 'post',
} as const
type CardKind = keyof typeof typeKeys

const kindOf = ({ identity, postType }: NeighborhoodFeedItem): CardKind => {
  const kind = findKind(identity || postType)
  return kind && kind in typeKeys ? (kind as CardKind) : 'lifePost'
}

/** For an entry that brings no tag. */
function defaultTag(kind: CardKind, item: NeighborhoodFeedItem, place: string): string {
  switch (kind) {
    case 'business':
      return item.businessCategoryName || t('communityUI.tags.business')
    case 'meeting':
      return item.groupCategoryName || t('communityUI.tags.group')
    case 'cafe':
      return cafeTag(item.cafeType)
    case 'article':
      return item.className || place || t('communityUI.tags.localCafe')
    default:
      return t('communityUI.tags.post')
  }
}

export function mapCommunityCard(
  item: NeighborhoodFeedItem,
  shortPlace: (place: string) => string,
): CommunityCard {
  const { id, title, desc, identity, postType, members, pageView } = item
  const kind = kindOf(item)
  const typeText = t(`communityUI.type.${typeKeys[kind]}`)
  const place = item.place || item.storeName
  const placeText = shortPlace(place)
  const contentType = identity || postType
  const seed = coverSeed(contentType, id, title)
  const tags = item.tags.length ? item.tags : [defaultTag(kind, item, place && placeText)]
  const { className, businessCategoryName, groupCategoryName } = item
  const words = [typeText, className, businessCategoryName, groupCategoryName, ...tags]
  return {
    ...item,
    cardId: entryKey(item),
    cafeId: item.cafeId || id,
    contentType,
    target: targetOf(item),
    cover: normalizeCommunityCover(item.cover, seed),
    defaultCover: pickDefaultCommunityCover(seed),
    placeText,
    countText:
      kind === 'meeting'
        ? t('community.memberCount', { count: members })
        : t('communityUI.meta.views', { count: pageView }),
    typeText,
    tags,
    placeWords: [place, title, desc].join(' '),
    searchText: [title, desc, place, placeText, ...words].join(' ').toLowerCase(),
  }
}

export const metaText = ({ placeText, countText }: CommunityCard): string =>
  joinTexts(placeText, countText)
