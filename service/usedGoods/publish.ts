/*
 * Publishes a thing in three steps: build an empty record, let `editUsedGoods` fill it from the
 * form, and add it to the list once it has a title and a body. A refused form therefore leaves
 * nothing in the list.
 */
import type { Member } from '../members'
import { members, ok, refuse, text, type Actions, type Call } from '../wire'
import { now } from '../world'
import { editUsedGoods } from './edit'
import { usedGoods, type SaleScene, type UsedGoods } from './goods'

const scenes: readonly SaleScene[] = ['personal_used', 'used_car', 'real_estate']

/** A new thing is the form laid over an empty one. */
function newGoods(call: Call, member: Member): UsedGoods {
  // One above the highest id in the list: after 1202 comes 1203, with 41203 as its common id.
  const id = Math.max(...usedGoods(call.world).list.map((goods) => goods.id)) + 1
  return {
    id,
    commonId: id + 40_000,
    scene: scenes.find((scene) => scene === text(call, 'sale_scene')) ?? 'personal_used',
    title: '',
    body: '',
    price: '0',
    sellerId: member.member_id,
    categoryId: 0,
    region: '',
    status: 'available',
    pictures: [],
    addedAt: now(),
    views: 0,
  }
}

export const publishActions: Actions = {
  'member_personal_store/publish_items': members((call, member) => {
    const goods = newGoods(call, member)
    editUsedGoods(call, goods)
    if (!goods.title || !goods.body) refuse('请填写标题和说明', '제목과 설명을 입력해 주세요')
    usedGoods(call.world).list.push(goods)
    return ok
  }),
}
