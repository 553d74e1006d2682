/*
 * Keeps the cart lines of all members and offers the pieces that checkout shares: grouping by
 * store, summing, checking availability and removing what was bought. A stored line holds only an
 * item id and a quantity. Goods, price and stock are looked up at each request, so the cart
 * follows changes in the shop. Before a quantity is stored, it goes through availableGoods, and
 * ownLine limits edits and deletions to the member's own lines.
 */
import { pictureUrl } from '../files'
import type { Member } from '../members'
import { inLang, members, number, ok, refuse, type Actions, type Call } from '../wire'
import { stateOf, type World } from '../world'
import { money, sumOf } from './format'
import { coverOf, findGoods, priceOf, specOf, type Goods } from './goods'
import type { Store } from './stores'

/** So many pieces of something, on the way to an order. */
export interface Line {
  goods: Goods
  quantity: number
  /** Of a line that lies in the cart. */
  cartId?: number
}

/**
 * lastId matches the highest id in use, and a new line takes the next one.
 */
const cart = stateOf(() => ({
  lastId: 2,
  lines: [
    { id: 1, memberId: 101, itemId: 5002, quantity: 2 },
    { id: 2, memberId: 101, itemId: 5009, quantity: 1 },
  ],
}))

/** What is still on sale of what the member put into the cart. */
const cartOf = (world: World, member: Member): Line[] =>
  cart(world)
    .lines.filter(({ memberId }) => memberId === member.member_id)
    .flatMap(({ id, itemId, quantity }) => {
      // Lines of goods that are offline are hidden, not deleted, so they show up again if the
      // goods return.
      const goods = findGoods(world, itemId)
      return goods?.article.state === 'online' ? [{ goods, quantity, cartId: id }] : []
    })

export function removeFromCart(world: World, lines: readonly Line[]) {
  // Lines bought at once have no cartId. Their undefined matches no stored id, so such a purchase
  // leaves the cart as it is.
  const removed = lines.map(({ cartId }) => cartId)
  cart(world).lines = cart(world).lines.filter(({ id }) => !removed.includes(id))
}

/**
 * Goods only, without freight or vouchers: 2 pieces at 19 and 1 at 42 make 80.
 */
export const lineSum = (lines: readonly Line[]) =>
  sumOf(lines, ({ goods, quantity }) => priceOf(goods) * quantity)

export function byStore(lines: readonly Line[]): { store: Store; lines: Line[] }[] {
  // Stores are told apart as objects, not by id, so articles of one store have to share the same
  // store object. Groups come in the order in which their stores first appear.
  const stores = new Set(lines.map(({ goods }) => goods.article.store))
  return [...stores].map((store) => ({
    store,
    lines: lines.filter(({ goods }) => goods.article.store === store),
  }))
}

/** Anything that can be bought in this number. */
export function availableGoods(world: World, itemId: number, quantity: number): Goods {
  const goods = findGoods(world, itemId)
  if (goods?.article.state !== 'online') {
    return refuse('商品已下架或不存在', '판매가 끝났거나 없는 상품이에요')
  }
  // Also catches NaN from unreadable input, which the comparison with the stock below would let
  // through.
  if (!Number.isInteger(quantity) || quantity < 1) {
    refuse('请选择数量', '수량을 선택해 주세요')
  }
  // A quantity equal to the stock still passes. Nothing is reserved here; the stock goes down only
  // when the order is placed.
  if (quantity > goods.variant.stock) refuse('库存不足', '재고가 부족해요')
  return goods
}

/**
 * A line that is not from the cart gets the id 0. Without a market price the selling price is
 * shown in its place, so the two are then equal.
 */
export const showLine = (call: Call, { goods, quantity, cartId = 0 }: Line) => ({
  cart_id: cartId,
  items_id: goods.variant.id,
  items_name: goods.article.name,
  items_spec: inLang(call, ...specOf(goods)),
  items_price: money(priceOf(goods)),
  items_marketprice: money(goods.article.marketPrice ?? priceOf(goods)),
  items_num: quantity,
  items_storage: goods.variant.stock,
  items_freight: money(goods.article.freight),
  items_image_url: pictureUrl(call, coverOf(goods)),
})

/** Also of goods that are no longer on sale. */
export function ownLine(world: World, member: Member, id: number) {
  const line = cart(world).lines.find(
    (each) => each.id === id && each.memberId === member.member_id,
  )
  return line ?? refuse('购物车里没有这件商品', '장바구니에 없는 상품이에요')
}

export const cartActions: Actions = {
  'member_cart/cart_list': members((call, member) => {
    // Hidden lines count neither in the sum nor in cnt. The latter is the number of lines, not of
    // pieces: 2 of one article and 1 of another give 2.
    const lines = cartOf(call.world, member)
    return {
      data: {
        cart_list: Object.fromEntries(
          byStore(lines).map(({ store, lines: own }) => [
            store.id,
            {
              store_id: store.id,
              store_name: store.name,
              items: own.map((line) => showLine(call, line)),
            },
          ]),
        ),
        sum: money(lineSum(lines)),
        cnt: lines.length,
      },
    }
  }),

  'member_cart/cart_add': members((call, member) => {
    const kept = cart(call.world)
    const itemId = number(call, 'items_id')
    // A member has at most one line per article, so adding it again raises the quantity of the
    // line found here.
    const known = kept.lines.find(
      (line) => line.memberId === member.member_id && line.itemId === itemId,
    )
    // A quantity that reads as 0 counts as 1. The check below gets the new total, not just the
    // added pieces: with 2 in the cart and 1 more, a stock of 3 is needed.
    const quantity = (number(call, 'quantity') || 1) + (known?.quantity ?? 0)
    availableGoods(call.world, itemId, quantity)
    if (known) known.quantity = quantity
    else kept.lines.push({ id: ++kept.lastId, memberId: member.member_id, itemId, quantity })
    return ok
  }),

  'member_cart/cart_edit_quantity': members((call, member) => {
    const line = ownLine(call.world, member, number(call, 'cart_id'))
    // Replaces the old quantity, where cart_add adds to it, so 0 is refused and does not remove
    // the line.
    const quantity = number(call, 'quantity')
    availableGoods(call.world, line.itemId, quantity)
    line.quantity = quantity
    return ok
  }),

  'member_cart/cart_del': members((call, member) => {
    const kept = cart(call.world)
    // Does not ask whether the goods are on sale, so a hidden line can be removed as well.
    const removed = ownLine(call.world, member, number(call, 'cart_id'))
    kept.lines = kept.lines.filter((line) => line !== removed)
    return ok
  }),
}
