/*
 * Follows one anonymous comment from writing to deletion, with its writer and another member
 * looking on. The count is read in three places, which have to agree after each change.
 */
import { expect, test } from 'vitest'
import { column, createCaller } from '../tests/support/service'

test('comments count alike in list and detail, and only their writers change them', async () => {
  const { as, guest } = createCaller()
  const [sora, wang] = [await as('sora'), await as('wangshifu')]
  const sofa = { items_id: 1002 }
  const counts = async () => {
    const goods = await guest('used_home/items_list', { keyword: '沙发' })
    const detail = await guest('used_home/items_detail', sofa)
    const comments = await guest('items/items_consult', sofa)
    return [
      column(goods, 'items_list', 'consult_count')[0],
      detail.data.consult_count,
      comments.data.count,
    ]
  }
  const [before] = await counts()
  await sora('items/items_consult_add', { ...sofa, content: '아직 있나요?', is_anonymous: 1 })
  expect(await counts()).toEqual(Array(3).fill(Number(before) + 1))

  const seen = async (call: typeof guest) =>
    ((await call('items/items_consult', sofa)).data.consult_list as Record<string, unknown>[])[0]
  // The newest comment comes first, so this is the one just written. Its writer still sees her own
  // id; for others it is 0.
  const written = await seen(sora)
  expect(written).toMatchObject({ member_id: 106, can_edit: 1, can_delete: 1 })
  expect(await seen(wang)).toMatchObject({
    member_id: 0,
    member_name: '',
    can_edit: 0,
    is_owner: 0,
  })

  const comment = { ...sofa, consult_id: written?.consult_id, content: '예약할게요' }
  // The stranger tries first: once the writer has deleted the comment, there would be nothing left
  // to refuse.
  for (const action of ['edit', 'delete']) {
    expect(await wang(`items/items_consult_${action}`, comment)).toMatchObject({ code: 1 })
    expect(await sora(`items/items_consult_${action}`, comment)).toMatchObject({ code: 0 })
  }
  expect(await counts()).toEqual(Array(3).fill(before))
})
