import { itemPage } from '~/common/routes'
import { interestType, saveFeedInterest } from '~/data/feedInterests'
import type { PageItem } from '~/data/usedGoods/pageItem'
import { usedKindOf } from '~/data/usedGoods/scene'
import { recordVisit } from '~/data/visits'
import { detailChipList } from './itemTexts'

/** So that a home feed can show more of what somebody looks at. Nothing reads these interests yet. */
function rememberFeedInterest(item: PageItem) {
  const { saleScene, categoryId, categoryName, title } = item
  saveFeedInterest({
    key: `${saleScene}:${categoryId}:${categoryName}`,
    feedType: interestType(usedKindOf(saleScene)),
    categoryId,
    categoryName,
    title,
    tags: detailChipList(item),
    viewedAt: Date.now(),
  })
}

/** Cards know less of an item than its own page: this visit takes the place of theirs. */
function recordCurrentUsedHistory(item: PageItem) {
  const { id, commonId, title, price, images, categoryName, saleScene, region } = item
  recordVisit('used', {
    id,
    commonId,
    title,
    desc: item.desc || item.detailBody,
    price,
    cover: images[0] ?? '',
    images,
    regionText: region,
    categoryName,
    saleScene,
    route: itemPage({ id, commonId }),
  })
}

export function rememberItem(item: PageItem) {
  rememberFeedInterest(item)
  recordCurrentUsedHistory(item)
}
