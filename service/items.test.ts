/*
 * Checks the items of all registered domains as one set: numbers and pictures first, then
 * favourites through the member actions. The second test is one sequence for a single member, so
 * its calls depend on their order.
 */
import { expect, test } from 'vitest'
import { column, createCaller, pictureNames } from '../tests/support/service'
import { allItems } from './items'
import { usedGoods } from './usedGoods/goods'

test('all samples have a number of their own, and pictures that exist', () => {
  const { world } = createCaller().service
  const items = allItems(world)
  const numbers = items.filter(({ kind }) => kind !== 'community').map(({ id }) => id)
  // Lists the repeated numbers, so a failure names them: [4, 9, 4] would give [4].
  expect(numbers.filter((id, index) => numbers.indexOf(id) < index)).toEqual([])

  const named = [
    ...items.map(({ cover }) => cover),
    ...usedGoods(world).list.flatMap((goods) => goods.pictures),
  ]
  expect(named.filter((name) => name && !pictureNames.includes(name))).toEqual([])
})

test('a favourite of any kind counts everywhere alike', async () => {
  const { as, service } = createCaller()
  const sora = await as('sora')
  // A Map keeps the last id for each kind, which leaves one item of every kind to save.
  const kinds = new Map(allItems(service.world).map(({ kind, id }) => [kind, id]))
  kinds.delete('community')
  const ids = [...kinds.values()]
  for (const id of ids) await sora('member_favorites/favorites_add', { items_id: id })

  // 7 was not saved, so it must be missing from the answer.
  const checked = await sora('member_favorites/favorites_check', { items_ids: [...ids, 7].join() })
  expect(checked.data.favorite_ids).toEqual(ids)
  const { data } = await sora('member_favorites/favorites_counts')
  expect(data).toMatchObject({ scope_counts: { all: ids.length }, subtype_counts: { used_car: 1 } })
  const cars = await sora('member_favorites/favorites_list', { scope: 'used', subtype: 'used_car' })
  expect(column(cars, 'favorites_list', 'favorite_id')).toEqual([kinds.get('used_car')])

  // The clients know these words.
  const car = { items_id: kinds.get('used_car'), lang: 'ko' }
  // Sends the same car each time: adding it again is refused, the first removal works, the second
  // finds nothing left.
  const error = async (action: string) => (await sora(`member_favorites/${action}`, car)).data.error
  expect(await error('favorites_add')).toBe('이미 찜한 상품입니다')
  expect(await error('favorites_del')).toBeUndefined()
  expect(await error('favorites_del')).toBe('취소 실패')
})
