/*
 * Checks the texts, pictures, status and tags of feed cards, starting from raw backend rows that
 * pass through the data mappers first. Only used things and lessons are covered here.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { mapLessonPost } from '~/data/lessons/post'
import { mapUsedItemRecord } from '~/data/usedGoods/item'
import { mapLessonFeedCard, mapUsedFeedCard } from './feedCard'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Leaves places as they are, since none of these tests looks at them.
 */
const place = (text: string) => text
const used = (row: object) => mapUsedFeedCard(mapUsedItemRecord(row), place)

// Prices may come as text with a comma or as numbers, and 25,000 is shortened to 2.5 with the unit
// for ten thousand. The free flag wins over a price of 80.
test.each([
  [{ items_price: '1,280.00' }, '1,280元', '1,280원'],
  [{ items_price: 25_000 }, '2.5万', '2.5万'],
  [{ items_price: 0 }, '免费送', '무료나눔'],
  [{ items_price: 80, personal_is_free: 1 }, '免费送', '무료나눔'],
])('the price of %j', (row, zh, ko) => {
  expect(used(row).priceText).toBe(zh)
  phone.setLocale('ko')
  // The row is mapped again, because a card keeps the language it was made in.
  expect(used(row).priceText).toBe(ko)
})

test('a flat tells its size in both units, a car its year and way', () => {
  const flat = { personal_sale_scene: 'real_estate', estate_supply_area_sqm: 84 }
  // One 坪 is about 3.306㎡, so 84㎡ make 25.4.
  expect(used(flat).priceSubText).toBe('买卖 · 84㎡ · 25.4坪')
  const car = { personal_sale_scene: 'used_car', car_model_year: '2019', car_mileage_km: 15_000 }
  expect(used(car).priceSubText).toBe('2019年式 · 15,000km')
})

test('a thing without a list of pictures shows its cover', () => {
  const cover = 'https://kelmo.test/data/upload/common/1_360.jpg'
  expect(used({ items_image_url: cover, image_list: [] }).images).toEqual([cover])
})

test('a reserved thing says so, and one with its kind as category names it once', () => {
  const card = used({ category_name: '闲置', personal_trade_status: 'reserved' })
  // The category and the label of the kind are the same word here, and buildCard drops the repeat.
  expect([card.tags, card.statusText]).toEqual([['闲置'], '预约中'])
})

test('a lesson that takes nobody any more says so on its picture and in its tags', () => {
  const row = { post_id: 7, salary_mode_label: '时薪', application_closed: 1 }
  const { cardId, statusTone, statusText, tags } = mapLessonFeedCard(mapLessonPost(row), place)
  expect([cardId, statusTone, statusText]).toEqual(['lesson-7', 'application-closed', '报名完毕'])
  // The closed text is the third tag, after the kind and the way of pay.
  expect(tags).toEqual(['教育', '时薪', '报名完毕'])
})
