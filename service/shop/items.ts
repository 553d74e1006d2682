/*
 * Offers the shop's goods to the shared item registry, one row for each variant: an article in
 * three sizes gives three rows with the same commonId and their own id, price and cover.
 */
import { registerItems } from '../items'
import { categoryPath } from './categories'
import { coverOf, priceOf, shop, variantsOf } from './goods'
import { showGoods } from './show'

registerItems('shop', (world) =>
  shop(world)
    .articles.flatMap(variantsOf)
    .map((goods) => ({
      kind: 'mall',
      id: goods.variant.id,
      commonId: goods.article.commonId,
      title: goods.article.name,
      desc: goods.article.jingle,
      cover: coverOf(goods),
      price: priceOf(goods),
      memberId: goods.article.store.ownerId,
      region: '',
      status: goods.article.state,
      listed: goods.article.state === 'online',
      views: 0,
      sortTime: goods.article.addedAt,
      store: goods.article.store,
      category: categoryPath(goods.article.categoryId).at(-1)?.name,
      // Deferred, since showGoods needs the call that asks.
      showRow: (call) => showGoods(call, goods),
    })),
)
