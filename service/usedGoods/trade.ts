/*
 * Moves things through their trade statuses and closes a trade with the buyer's review. Completing
 * a thing stores a sale, whose buyer comes from the seller's conversations. The review actions
 * work from that sale alone: it makes the thing wait for its buyer's review until `reviewed` is
 * set.
 */
import { conversationsOf } from '../chat'
import { pictureUrl } from '../files'
import { memberById, type Member } from '../members'
import { notify, titled } from '../notices'
import { storedPersonName } from '../people'
import { addRating } from '../reviews'
import { members, number, ok, refuse, text, type Actions, type Call } from '../wire'
import { now, type World } from '../world'
import {
  amount,
  findUsedGoods,
  ownedGoods,
  usedGoods,
  type Sale,
  type TradeStatus,
  type UsedGoods,
} from './goods'

const isStatus = (status: string): status is TradeStatus =>
  ['available', 'reserved', 'paused', 'completed'].includes(status)

/** Whoever talked about it last has bought it. */
function saleOf(world: World, goods: UsedGoods): Sale | undefined {
  // A member can be the seller in one conversation and the buyer in another, so the search also
  // asks that this seller is the selling side.
  const seller = memberById(world, goods.sellerId)
  const talk =
    seller &&
    conversationsOf(world, seller).find(
      ({ conversation }) =>
        conversation.seller === seller.uni_uid && Number(conversation.source.items_id) === goods.id,
    )
  // Without a conversation partner there is no sale: the thing is completed all the same, but
  // nobody is asked for a review. The chat number is the digits of the conversation id, so 'c12'
  // would give 12.
  return (
    talk?.partner && {
      buyerId: talk.partner.member_id,
      time: now(),
      chatId: Number(talk.conversation.id.replace(/\D/g, '')),
      reviewed: false,
    }
  )
}

export function setTradeStatus(world: World, goods: UsedGoods, status: string) {
  if (!isStatus(status)) return refuse('交易状态不正确', '거래 상태가 올바르지 않아요')
  // Sending 'completed' twice keeps the sale, and with it the reviewed mark. Leaving 'completed'
  // drops the sale, and completing again looks for the buyer anew.
  if (status !== goods.status) {
    goods.sale = status === 'completed' ? saleOf(world, goods) : undefined
  }
  goods.status = status
}

const awaitsReviewOf = (member: Member) => (goods: UsedGoods) =>
  goods.sale?.buyerId === member.member_id && !goods.sale.reviewed

function showPurchase(call: Call, goods: UsedGoods) {
  const seller = memberById(call.world, goods.sellerId)
  return {
    items_id: goods.id,
    items_commonid: goods.commonId,
    title: goods.title,
    cover: pictureUrl(call, goods.pictures[0] ?? ''),
    price: amount(goods.price),
    store_id: seller?.store_id ?? 0,
    store_name: seller?.store_name || (seller ? storedPersonName(seller) : ''),
    completed_at: goods.sale?.time ?? 0,
    chat_id: goods.sale?.chatId ?? 0,
  }
}

/** From the first offer to the buyer's review. */
export const tradeActions: Actions = {
  'member_personal_store/update_trade_status': members((call, member) => {
    setTradeStatus(call.world, ownedGoods(call, member), text(call, 'trade_status'))
    return ok
  }),

  'member_personal_store/used_review_list': members((call, member) => {
    const bought = usedGoods(call.world).list.filter(awaitsReviewOf(member))
    return {
      data: { list: bought.map((goods) => showPurchase(call, goods)), count: bought.length },
    }
  }),

  'member_personal_store/save_used_review': members((call, member) => {
    const goods = findUsedGoods(call.world, number(call, 'items_id'), 0)
    // Turns away strangers, the seller and a second review by the same buyer. The separate test
    // for a sale also tells the compiler that it exists further down.
    if (!goods?.sale || !awaitsReviewOf(member)(goods)) {
      return refuse('没有待评价的交易', '후기를 남길 거래가 없어요')
    }
    const score = number(call, 'score')
    if (score < 1 || score > 5) refuse('请选择一到五星', '별점을 1~5점으로 선택해 주세요')
    const content = text(call, 'content')
    addRating(call.world, {
      itemId: goods.id,
      memberId: member.member_id,
      score,
      content,
      time: now(),
    })
    // Reached only with an accepted score, so a refused one leaves the trade waiting. From here on
    // the thing is off the buyer's review list.
    goods.sale.reviewed = true
    notify(call.world, goods.sellerId, {
      category: 'interaction',
      by: member.member_id,
      title: titled(goods.title, '{}有新评价', '{}에 새 후기가 달렸어요'),
      preview: content,
      url: `/pages/home/detail/comments?items_id=${goods.id}&tab=review`,
      image: goods.pictures[0],
    })
    return ok
  }),
}
