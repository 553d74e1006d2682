/*
 * Lets a buyer rate what an order brought, once. Both actions pass through orderToReview, so
 * showing the form and saving it refuse the same orders. Saving turns the sent JSON into one
 * rating for each order line, hands them to addRating, marks the order as reviewed and tells the
 * seller.
 */
import { storedName } from '../files'
import type { Member } from '../members'
import { addRating } from '../reviews'
import { members, number, ok, refuse, text, type Actions, type Call } from '../wire'
import { now } from '../world'
import { orders, stateOfOrder, states, tellOfOrder, type Order } from './orders'
import { showLines } from './showOrder'

/** What its buyer has received and not yet spoken of. */
function orderToReview(call: Call, member: Member): Order {
  const id = number(call, 'order_id')
  // Searching by buyer as well gives someone else's order the same answer as an unknown number.
  const order = orders(call.world).list.find(
    (each) => each.id === id && each.buyerId === member.member_id,
  )
  if (!order) return refuse('找不到这个订单', '주문을 찾을 수 없어요')
  if (stateOfOrder(order) !== states.received || order.reviewed) {
    return refuse('这个订单现在不能评价', '지금은 후기를 쓸 수 없는 주문이에요')
  }
  return order
}

interface Sent {
  score?: unknown
  comment?: unknown
  anony?: unknown
  evaluate_image?: { file_name?: unknown }[]
}

function sentReviews(call: Call): Record<string, Sent> {
  try {
    return JSON.parse(text(call, 'items')) as Record<string, Sent>
  } catch {
    return refuse('请填写评价', '후기를 써 주세요')
  }
}

export const evaluateActions: Actions = {
  'member_evaluate/index': members((call, member) => {
    const order = orderToReview(call, member)
    const { id, name, isPlatform } = order.store
    return {
      data: {
        order_items: showLines(call, order),
        store_info: { store_id: id, store_name: name, is_own_shop: Number(Boolean(isPlatform)) },
      },
    }
  }),

  'member_evaluate/save': members((call, member) => {
    const order = orderToReview(call, member)
    const sent = sentReviews(call)
    const ratings = order.lines.map(({ id, itemsId }) => {
      // The reviews are keyed by order line id, such as 60051, not by items_id. A line without one
      // falls back to an empty object, whose score becomes NaN and fails the range check below.
      const { score, comment, anony, evaluate_image: media = [] } = sent[id] ?? {}
      if (!(Number(score) >= 1 && Number(score) <= 5)) refuse('请选择评分', '별점을 골라 주세요')
      return {
        itemId: itemsId,
        memberId: member.member_id,
        score: Number(score),
        content: String(comment ?? ''),
        anonymous: Number(anony) === 1,
        pictures: media.map((file) => storedName(String(file.file_name ?? ''))).filter(Boolean),
        time: now(),
      }
    })
    // By now each line has passed, so a bad score on a second line leaves nothing half stored.
    for (const rating of ratings) addRating(call.world, rating)
    order.reviewed = true
    tellOfOrder(call.world, order, 'seller', ['买家写了评价', '구매자가 후기를 남겼어요'])
    return ok
  }),
}
