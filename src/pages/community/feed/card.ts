import { joinTexts } from '~/components/listing/texts'
import {
  coverSeed,
  normalizeCommunityCover,
  pickDefaultCommunityCover,
} from '~/components/community/covers'
import { findKind } from '~/config/kinds'
import type { CommunityTarget } from '~/config/signals'
import type { NeighborhoodFeedItem } from '~/data/community/feed/item'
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

/** The names of a kind in the catalog: what it is, and a tag for an entry without one. */
const textKeys = {
  business: ['business', 'business'],
  meeting: ['group', 'group'],
  cafe: ['cafe', 'localCafe'],
  article: ['cafe', 'localCafe'],
  lifePost: ['post', 'post'],
} as const

const kindOf = ({ identity, postType }: NeighborhoodFeedItem): keyof typeof textKeys => {
  const kind = findKind(identity || postType)
  return kind && kind in textKeys ? (kind as keyof typeof textKeys) : 'lifePost'
}

export function mapCommunityCard(
  item: NeighborhoodFeedItem,
  shortPlace: (place: string) => string,
): CommunityCard {
  const { id, title, desc, identity, postType, members, pageView } = item
  const kind = kindOf(item)
  const [type, tag] = textKeys[kind]
  const typeText = t(`communityUI.type.${type}`)
  const place = item.place || item.storeName
  const contentType = identity || postType
  const seed = coverSeed(contentType, id, title)
  const tags = item.tags.length ? item.tags : [t(`communityUI.tags.${tag}`)]
  const { className, businessCategoryName, groupCategoryName } = item
  const words = [typeText, className, businessCategoryName, groupCategoryName, ...tags]
  return {
    ...item,
    cardId: `${contentType}:${id}`,
    cafeId: item.cafeId || id,
    contentType,
    target: targetOf(item),
    cover: normalizeCommunityCover(item.cover, seed),
    defaultCover: pickDefaultCommunityCover(seed),
    placeText: shortPlace(place),
    countText:
      kind === 'meeting'
        ? t('community.memberCount', { count: members })
        : t('communityUI.meta.views', { count: pageView }),
    typeText,
    tags,
    placeWords: [place, title, desc].join(' '),
    searchText: [title, desc, place, shortPlace(place), ...words].join(' ').toLowerCase(),
  }
}

export const metaText = ({ placeText, countText }: CommunityCard): string =>
  joinTexts(placeText === '-' ? '' : placeText, countText)
