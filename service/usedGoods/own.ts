/*
 * Lets sellers list, edit, bump and delete their own things. The lists pick by seller and scene
 * whatever the status, so paused and completed things stay visible to their owner. The actions
 * that change something go through `ownedGoods` first, which refuses a missing thing or somebody
 * else's.
 */
import { moveUp, newestFirst, showBump } from '../bump'
import { pictureUrl } from '../files'
import type { Member } from '../members'
import { inLang, members, ok, refuse, type Actions, type Call, type Names } from '../wire'
import type { World } from '../world'
import { editUsedGoods } from './edit'
import { amount, categoryOf, ownedGoods, summary, usedGoods, type UsedGoods } from './goods'
import { showStatusLabels, showUsed, statusLabel } from './show'

/**
 * Chinese first, then Korean, in the order in which `inLang` takes them when the pair is spread.
 */
const bodyTypes: Record<string, Names> = {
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
  // Without facts the key becomes the word 'undefined', which isn't in the table, so the label
  // stays empty.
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
    trade_status_label: statusLabel(call, goods),
    category_name: categoryOf(goods),
    body_type_label: bodyType ? inLang(call, ...bodyType) : '',
    model_year: car_model_year ?? '',
    mileage_km: car_mileage_km ?? 0,
    created_at: goods.addedAt,
    ...showBump(goods),
  }
}

const ownGoods = (world: World, member: Member, ...scenes: UsedGoods['scene'][]) =>
  usedGoods(world)
    .list.filter((goods) => goods.sellerId === member.member_id && scenes.includes(goods.scene))
    .sort(newestFirst)

/** What sellers do with their own things. */
export const ownGoodsActions: Actions = {
  'member_personal_store/used_list': members((call, member) => ({
    data: {
      // Flats have no list of their own.
      items_list: ownGoods(call.world, member, 'personal_used', 'real_estate').map((goods) =>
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
    editUsedGoods(call, ownedGoods(call, member))
    return ok
  }),

  'member_personal_store/bump_items': members((call, member) => {
    const goods = ownedGoods(call, member)
    // Checked before `moveUp`, so that a reserved, paused or completed thing keeps its place.
    if (goods.status !== 'available') {
      refuse('在售的商品才能擦亮', '판매중인 상품만 끌어올릴 수 있어요')
    }
    return { data: moveUp(goods) }
  }),

  'member_personal_store/delete_items': members((call, member) => {
    const goods = ownedGoods(call, member)
    const kept = usedGoods(call.world)
    // `ownedGoods` hands out the stored object itself, so comparing by identity drops exactly that
    // one. The new array has to be assigned on the state object; a local `list` variable would
    // leave the state as it was.
    kept.list = kept.list.filter((each) => each !== goods)
    return ok
  }),
}
