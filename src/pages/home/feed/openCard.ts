/*
 * Opens the page behind a feed card and describes the same card for reports and blocks. Opening
 * first hands the tap to the feed interests, then goes to the item detail for a used thing or to
 * the page of the card's kind for the rest. The safety target carries a route for both sorts of
 * card.
 */
import { kindPage, withQuery } from '~/common/routes'
import { kinds } from '~/config/kinds'
import { interestType, saveFeedInterest } from '~/data/feedInterests'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import type { FeedCard } from './feedCard'
import { getFeedTypeLabel } from './kinds'

/** Reports and blocks send it along: for a thing on sale it names both ids. */
const resolveFeedRoute = ({ contentType, feedType, id, commonId = 0 }: FeedCard): string =>
  contentType === 'used'
    ? withQuery(kinds.usedThing.page, { id, commonId })
    : kindPage(feedType, id)

export function openCard(card: FeedCard): Promise<void> {
  // A card without a category still gives a full interest key: the id falls back to 0 and the name
  // to the label of the feed type.
  const { feedType, categoryId = 0, title, tags, contentType } = card
  const { categoryName = getFeedTypeLabel(feedType) } = card
  saveFeedInterest({
    key: `${interestType(feedType)}:${categoryId}:${categoryName}`,
    feedType: interestType(feedType),
    categoryId,
    categoryName,
    title,
    tags: [...tags],
    viewedAt: Date.now(),
  })
  return contentType === 'used'
    ? openUsedItemDetail(card)
    : platform().router.openPage(resolveFeedRoute(card))
}

/** What a report or a block says of a card. */
export const getFeedSafetyTarget = (card: FeedCard) => ({
  authorId: card.memberId || card.sellerUniUid || card.storeId,
  authorName: card.storeName || card.authorName,
  contentId: card.id,
  contentType: card.contentType,
  contentTitle: card.title,
  contentText: card.searchText,
  route: resolveFeedRoute(card),
  raw: card.raw,
})
