import { moveUp, newestFirst, showBump } from '../bump'
import { conversationsOf } from '../chat'
import { pictureUrl } from '../files'
import { memberById, type Member } from '../members'
import { storedPersonName } from '../people'
import { addRating } from '../reviews'
import { inLang, members, number, ok, refuse, text, type Actions, type Call } from '../wire'
import { now, type World } from '../world'
import { editUsedGoods } from './edit'
import {
  amount,
  categoryOf,
  findUsedGoods,
  summary,
  usedGoods,
  type Sale,
  type TradeStatus,
  type UsedGoods,
} from './goods'
import { showStatusLabels, showUsed, statusLabel } from './show'

const bodyTypes: Record<string, [zh: string, ko: string]> = {
  compact: ['微型/小型车', '경/소형차'],
  midsize: ['紧凑/中型车', '준중형/중형차'],
  large: ['准/大型车', '준/대형차'],
  suv: ['SUV/越野车', 'SUV/오프로드'],
  rv: ['MPV/商务车', 'MPV/승합차'],
  sports: ['跑车', '스포츠카'],
  truck: ['皮卡/轻卡', '픽업/경트럭'],
}

function showCar(call: Call, goods: UsedGoods) {
  const { car_body_type, car_model_year, car_mileage_km } = goods.facts ?? {}
  const bodyType = bodyTypes[String(car_body_type)]
  return {
    items_id: goods.id,
    items_commonid: goods.commonId,
    title: goods.title,
    subtitle: summary(goods),
    cover: pictureUrl(call, goods.pictures[0] ?? ''),
    price: amount(goods.price),
    region_text: goods.region,
    trade_status: goods.status,
    trade_status_label: statusLabel(call, goods.status),
    category_name: categoryOf(goods),
    body_type_label: bodyType ? inLang(call, ...bodyType) : '',
    model_year: car_model_year ?? '',
    mileage_km: car_mileage_km ?? 0,
    created_at: goods.addedAt,
    ...showBump(goods),
  }
}

const ownGoods = (world: World, member: Member, scene: UsedGoods['scene']) =>
  usedGoods(world)
    .list.filter((goods) => goods.sellerId === member.member_id && goods.scene === scene)
    .sort(newestFirst)

/** What the call is about; only its owner gets any further. */
function owned(call: Call, member: Member): UsedGoods {
  const goods = findUsedGoods(call.world, number(call, 'items_id'), number(call, 'items_commonid'))
  if (!goods) return refuse('商品不存在或已删除', '없거나 삭제된 상품입니다')
  if (goods.sellerId !== member.member_id) {
    return refuse('只能管理自己发布的商品', '내가 올린 상품만 관리할 수 있습니다')
  }
  return goods
}

/** Whoever talked about it last has bought it. */
function saleOf(world: World, seller: Member, goods: UsedGoods): Sale | undefined {
  const talk = conversationsOf(world, seller).find(
    ({ conversation }) =>
      conversation.seller === seller.uni_uid && Number(conversation.source.items_id) === goods.id,
  )
  return (
    talk?.partner && {
      buyerId: talk.partner.member_id,
      time: now(),
      chatId: Number(talk.conversation.id.replace(/\D/g, '')),
      reviewed: false,
    }
  )
}

const isStatus = (status: string): status is TradeStatus =>
  ['available', 'reserved', 'paused', 'completed'].includes(status)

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

/** What sellers do with their own things, and buyers after a trade. */
export const ownGoodsActions: Actions = {
  'member_personal_store/used_list': members((call, member) => ({
    data: {
      items_list: ownGoods(call.world, member, 'personal_used').map((goods) =>
        showUsed(call, goods),
      ),
    },
  })),

  'member_personal_store/used_car_list': members((call, member) => ({
    data: {
      list: ownGoods(call.world, member, 'used_car').map((goods) => showCar(call, goods)),
      status_labels: showStatusLabels(call),
    },
  })),

  'member_personal_store/edit_items_basic': members((call, member) => {
    editUsedGoods(call, owned(call, member))
    return ok
  }),

  'member_personal_store/bump_items': members((call, member) => {
    const goods = owned(call, member)
    if (goods.status !== 'available') {
      refuse('在售的商品才能擦亮', '판매중인 상품만 끌어올릴 수 있습니다')
    }
    return { data: moveUp(goods) }
  }),

  'member_personal_store/update_trade_status': members((call, member) => {
    const goods = owned(call, member)
    const status = text(call, 'trade_status')
    if (!isStatus(status)) return refuse('交易状态不正确', '거래 상태가 올바르지 않습니다')
    if (status !== goods.status) {
      goods.sale = status === 'completed' ? saleOf(call.world, member, goods) : undefined
    }
    goods.status = status
    return ok
  }),

  'member_personal_store/delete_items': members((call, member) => {
    const goods = owned(call, member)
    const kept = usedGoods(call.world)
    kept.list = kept.list.filter((each) => each !== goods)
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
    if (!goods?.sale || !awaitsReviewOf(member)(goods)) {
      return refuse('没有待评价的交易', '후기를 남길 거래가 없습니다')
    }
    const score = number(call, 'score')
    if (score < 1 || score > 5) refuse('请选择一到五星', '별점을 1~5점으로 선택해 주세요')
    addRating(call.world, {
      itemId: goods.id,
      memberId: member.member_id,
      score,
      content: text(call, 'content'),
      time: now(),
    })
    goods.sale.reviewed = true
    return ok
  }),
}
