/*
 * Checks that readConversationItem finds the traded thing however a talk's source wraps it, and
 * gives undefined where there is none.
 */
import { expect, test } from 'vitest'
import { readConversationItem } from './tradedItem'

/**
 * The price is a text with a thousands separator and the picture sits in a list, so both must be
 * converted to match the values below.
 */
const bicycle = { items_name: '自行车', items_price: '1,200', image: [{ url: '/b.jpg' }] }
const read = { title: '自行车', price: 1200, cover: '/b.jpg' }

test.each<[title: string, source: unknown, item: object | undefined]>([
  ['a record', { trade_item: bicycle }, read],
  ['a JSON text', JSON.stringify({ tradeItem: bicycle }), read],
  ['a wrapped record', { value: { item: bicycle } }, read],
  [
    'the item itself',
    { type: 'personal_trade_item', trade_item_title: '沙发', trade_item_price: 'x' },
    { title: '沙发', price: 0 },
  ],
  ['a text that is no JSON', '{', undefined],
  ['a talk about nothing', { type: 'friend', title: '你好' }, undefined],
  ['a talk without a source', undefined, undefined],
])('finds the thing in %s', (_title, source, item) => {
  const found = readConversationItem(source)
  // Only the listed fields are compared.
  if (item) expect(found).toMatchObject(item)
  else expect(found).toBeUndefined()
})

test('shop goods count only where they are asked for, and the seller is found beside them', () => {
  const source = { goods: { goods_name: '茶' }, seller_uni_uid: 'u-1', avatar: 'a.jpg' }
  // Goods are looked up only on request, and this source has no type that would make it an item
  // itself.
  expect(readConversationItem(source)).toBeUndefined()
  expect(readConversationItem(source, { goods: true })).toMatchObject({
    title: '茶',
    sellerUid: 'u-1',
    sellerAvatar: 'a.jpg',
  })
})
