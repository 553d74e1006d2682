/*
 * Lets a store list its articles, put them on sale or take them off, and delete them. Each action
 * gets its store from sellers, and those that change something go through ownArticles first, so a
 * batch is refused before it touches anything.
 */
import { dayText } from '../days'
import { pictureUrl } from '../files'
import { ok, paged, refuse, text, texts, type Actions, type Call } from '../wire'
import { money, sumOf } from './format'
import { shop, type Article } from './goods'
import { sellers, soldBy } from './seller'
import { pageOf } from './showOrder'
import type { Store } from './stores'

const tabs: Readonly<Record<string, Article['state']>> = {
  online: 'online',
  offline: 'offline',
  lockup: 'locked',
  wait_verify: 'waiting',
}

const showArticle = (call: Call, article: Article) => ({
  items_id: article.variants[0]?.id ?? 0,
  items_commonid: article.commonId,
  items_name: article.name,
  items_price: money(article.price),
  items_storage_sum: sumOf(article.variants, ({ stock }) => stock),
  items_image: pictureUrl(call, article.pictures[0] ?? ''),
  items_addtime: dayText(article.addedAt),
  items_state: Number(article.state === 'online'),
  items_lock: Number(article.state === 'locked'),
})

/** All of the ids must be the store's own. */
function ownArticles(call: Call, store: Store): Article[] {
  const ids = texts(call, 'commonids').map(Number)
  const found = soldBy(call.world, store).filter(({ commonId }) => ids.includes(commonId))
  // An empty list is refused, and so is a repeated id: 45009 sent twice makes two ids but finds
  // one article.
  if (!ids.length || found.length < ids.length) {
    refuse('找不到这件商品', '상품을 찾을 수 없어요')
  }
  return found
}

const changeState = (state: 'online' | 'offline') =>
  sellers((call, store) => {
    const articles = ownArticles(call, store)
    // Checked for the whole batch before the loop, so one locked article leaves the others
    // unchanged as well.
    if (articles.some((article) => article.state === 'locked' || article.state === 'waiting')) {
      refuse('商品正在审核或已锁定', '심사 중이거나 잠긴 상품이에요')
    }
    for (const article of articles) article.state = state
    return ok
  })

export const sellerGoodsActions: Actions = {
  'seller_items/items_list': sellers((call, store) => {
    // Without a matching tab, articles in any state are listed.
    const tab = tabs[text(call, 'items_type')]
    const keyword = text(call, 'keyword').toLowerCase()
    // An empty keyword matches each name. The sort works on the array that filter made, so the
    // shop's own order stays as it was.
    const rows = soldBy(call.world, store)
      .filter(({ state, name }) => (!tab || state === tab) && name.toLowerCase().includes(keyword))
      .sort((one, other) => other.addedAt - one.addedAt)
    return paged(call, 'items_list', rows, (article) => showArticle(call, article), pageOf(call))
  }),

  'seller_items/items_show': changeState('online'),
  'seller_items/items_unshow': changeState('offline'),

  'seller_items/items_dr': sellers((call, store) => {
    const deleted = ownArticles(call, store)
    const kept = shop(call.world)
    // Assigns a new array, so code must read articles from the shop afresh to see the deletion.
    kept.articles = kept.articles.filter((article) => !deleted.includes(article))
    return ok
  }),
}
