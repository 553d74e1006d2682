/*
 * Turns an article and one of its variants into the fields that the client reads, and changes
 * nothing on the way. showGoods gives the short form for lists; showGoodsDetail spreads it and
 * adds options, variants, the store, reviews and similar articles. Those similar ones pass through
 * firstOf and back into showGoods, so they look the same as in any list. Prices, stock and
 * pictures belong to the chosen variant, while names, freight and sales belong to the article.
 */
import { favoriteCount, isFavorite } from '../favorites'
import { pictureUrl } from '../files'
import { memberById } from '../members'
import { person } from '../people'
import { commentsOn, ratingCounts, ratingsOf, showRating } from '../reviews'
import { inLang, type Call } from '../wire'
import { brandName } from './brands'
import { categoryPath } from './categories'
import { money, sumOf } from './format'
import { coverOf, priceOf, shop, type Article, type Goods } from './goods'
import type { Store } from './stores'

/** Lists show an article by its first variant. */
export const firstOf = (article: Article): Goods[] =>
  article.variants.slice(0, 1).map((variant) => ({ article, variant }))

export function showGoods(call: Call, goods: Goods) {
  const { article, variant } = goods
  const { store } = article
  const path = categoryPath(article.categoryId)
  // Gaps get a value rather than being left out: without a market price the selling price stands
  // in, and a category path with fewer than three levels ends in 0. An article has one offer at
  // most, so no two of the three offer flags can be 1 together.
  return {
    items_id: variant.id,
    items_commonid: article.commonId,
    items_name: article.name,
    items_price: money(priceOf(goods)),
    items_marketprice: money(article.marketPrice ?? priceOf(goods)),
    items_freight: money(article.freight),
    items_salenum: article.sold,
    items_image_url: pictureUrl(call, coverOf(goods)),
    brand_name: brandName(article.brandId),
    store_id: store.id,
    store_name: store.name,
    seller_member_id: store.ownerId,
    seller_uni_uid: memberById(call.world, store.ownerId)?.uni_uid ?? '',
    sole_flag: Number(article.offer === 'mobile'),
    group_flag: Number(article.offer === 'group'),
    xianshi_flag: Number(article.offer === 'limited'),
    have_gift: Number(Boolean(article.gift)),
    gc_id: article.categoryId,
    gc_id_1: path[0]?.id ?? 0,
    gc_id_2: path[1]?.id ?? 0,
    gc_id_3: path[2]?.id ?? 0,
    evaluation_count: ratingsOf(call.world, variant.id).length,
  }
}

const showBody = ({ body, markup = '' }: Article) =>
  [...body.split('\n').map((line) => `<p>${line}</p>`), markup].join('\n')

/**
 * pid ties a value back to its option, as the values of all options come in one flat list. select
 * looks for the value id in the variant, so ids must not repeat between an article's options.
 */
function showOptions(call: Call, { article, variant }: Goods) {
  return {
    spec_name: article.options.map(({ id, name }) => ({ id, name: inLang(call, ...name) })),
    spec_value: article.options.flatMap((option) =>
      option.values.map(({ id, name }) => ({
        id,
        pid: option.id,
        name: inLang(call, ...name),
        select: Number(variant.values.includes(id)),
      })),
    ),
  }
}

/** The chosen values of a variant, in the order of their texts: 10 stands before 9. */
const signOf = ({ variant }: Goods) => variant.values.map(String).sort().join('|')

/**
 * spec_list leads from a choice to a variant. For the T-shirt it holds 10|9 for 5005, 12|9 for
 * 5101 and 10|11 for 5102; blue in L, 11|12, has no entry. A client has to sort the chosen ids as
 * text too, or its key won't match. Without options both lists are empty.
 */
function showVariants(call: Call, article: Article) {
  const all = article.options.length
    ? article.variants.map((variant) => ({ article, variant }))
    : []
  // One picture is enough to bring in an option with all its values. The T-shirt's white variants
  // get color_id 9; the shoes, whose sizes have no pictures, get 0.
  const pictured = article.options.filter(({ values }) => values.some(({ picture }) => picture))
  const pictures = pictured.flatMap(({ values }) => values)
  return {
    spec_list: Object.fromEntries(all.map((goods) => [signOf(goods), goods.variant.id])),
    sku_list: all.map((goods) => ({
      items_id: goods.variant.id,
      items_price: money(priceOf(goods)),
      items_storage: goods.variant.stock,
      items_image_url: pictureUrl(call, coverOf(goods)),
      sign: signOf(goods),
      color_id: pictures.find(({ id }) => goods.variant.values.includes(id))?.id ?? 0,
    })),
    spec_image: Object.fromEntries(
      pictures.map(({ id, picture = '' }) => [id, pictureUrl(call, picture)]),
    ),
  }
}

function showStore(call: Call, store: Store) {
  const owner = memberById(call.world, store.ownerId)
  // Goes by first variants, so a review that stands under several variants weighs once.
  const ratings = shop(call.world)
    .articles.filter((article) => article.store === store)
    .flatMap(({ variants }) => variants.slice(0, 1).flatMap(({ id }) => ratingsOf(call.world, id)))
  // A store without ratings gets 5, which also avoids dividing by zero. Scores of 5, 4 and 4
  // average 4.33 and are shown as 4.3.
  const average = ratings.length ? sumOf(ratings, ({ score }) => score) / ratings.length : 5
  // An unknown owner adds no fields, and the store's own fields come last so that they win over
  // the person's.
  return {
    ...(owner && person(call, owner)),
    store_id: store.id,
    store_name: store.name,
    store_avatar_url: pictureUrl(call, store.picture),
    store_credit: { desccredit: { credit: Number(average.toFixed(1)) } },
  }
}

/** What else the shop has of the kind. */
const alike = (call: Call, { article }: Goods) =>
  shop(call.world)
    .articles.filter(
      (other) =>
        other !== article &&
        other.state === 'online' &&
        categoryPath(other.categoryId)[0] === categoryPath(article.categoryId)[0],
    )
    .slice(0, 6)

export function showGoodsDetail(call: Call, goods: Goods) {
  const { article, variant } = goods
  // The cover goes first, and the Set drops it from its later place among the pictures. The counts
  // cover the ratings in full, while only three are shown. Similar articles are at most six others
  // on sale under the same top category.
  return {
    items_info: {
      ...showGoods(call, goods),
      items_jingle: article.jingle,
      items_storage: variant.stock,
      items_collect: favoriteCount(call.world, variant.id),
      promotion_price: money(priceOf(goods)),
      is_virtual: 0,
      cart: 1,
      mobile_body: showBody(article),
      ...showOptions(call, goods),
    },
    items_image: [...new Set([coverOf(goods), ...article.pictures])].map((name) =>
      pictureUrl(call, name),
    ),
    ...showVariants(call, article),
    store_info: showStore(call, article.store),
    items_evaluate_info: ratingCounts(call.world, variant.id),
    items_eval_list: ratingsOf(call.world, variant.id)
      .slice(0, 3)
      .map((rating) => showRating(call, rating)),
    items_commend_list: alike(call, goods)
      .flatMap(firstOf)
      .map((other) => showGoods(call, other)),
    consult_count: commentsOn(call.world, variant.id).length,
    favorite_count: favoriteCount(call.world, variant.id),
    is_favorate: Number(isFavorite(call.world, call.member, variant.id)),
  }
}
