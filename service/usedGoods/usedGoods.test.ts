/*
 * Tests used goods through the service's actions, the way a client calls them, using sample goods
 * by their ids. `guest` calls without a login and `as` gives the caller for a named member. Code 0
 * means done and 1 means refused. Thing 1012 is deleted in one test and sold in a later one, so
 * the tests rely on `createCaller` starting from fresh samples.
 */
import { expect, test } from 'vitest'
import { column, createCaller } from '../../tests/support/service'

const list = 'used_home/items_list'
const detail = 'used_home/items_detail'
const own = 'member_personal_store'

test('lists end with a real false, and count no pages only when nothing matches at all', async () => {
  const { guest } = createCaller()
  const cars = { sale_scene: 'used_car' }
  const first = await guest(list, cars)
  const second = await guest(list, { ...cars, curpage: 2 })
  expect([first.hasmore, second.hasmore]).toEqual([true, false])
  // The truck turns up on the second page only, which shows that the pages differ.
  expect(column(first, 'items_list', 'car_body_type')).not.toContain('truck')
  expect(column(second, 'items_list', 'car_body_type')).toContain('truck')

  // A page past the end is empty but still knows there are 2 pages; the total is 0 only if the
  // filters match nothing.
  const beyond = await guest(list, { ...cars, curpage: 9 })
  expect(beyond).toMatchObject({ data: { items_list: [] }, hasmore: false, page_total: 2 })
  const nothing = await guest(list, { keyword: '飞机', content_lang: 'ko' })
  expect(nothing).toMatchObject({ data: { items_list: [] }, hasmore: false, page_total: 0 })
})

test('what an owner does shows everywhere at once', async () => {
  const { as, guest } = createCaller()
  const xiaomei = await as('xiaomei')
  const chair = { items_id: 1012 }
  // Gives the chair's position in the market list, -1 if it is absent, and whether its seller's
  // home has it. The limit of 50 keeps a page break from hiding it.
  const shown = async (fields = {}) => {
    const goods = await guest(list, { limit: 50, ...fields })
    const home = await guest('member_home/list_items', { member_id: 101, limit: 50 })
    const ids = column(goods, 'items_list', 'items_id')
    return [ids.indexOf(1012), column(home, 'items_list', 'id').includes(1012)]
  }

  expect(await xiaomei(`${own}/bump_items`, chair)).toMatchObject({ code: 0 })
  expect(await shown()).toEqual([0, true])
  // The chair is still available, so this refusal comes from `moveUp` and not from the status
  // check.
  expect(await xiaomei(`${own}/bump_items`, chair)).toMatchObject({ code: 1 })

  await xiaomei(`${own}/update_trade_status`, { ...chair, trade_status: 'completed' })
  expect(await shown()).toEqual([-1, false])
  // Completing doesn't undo the bump: once completed things are included, the chair is first
  // again.
  expect(await shown({ include_completed: 1 })).toEqual([0, false])

  // Saved before it is deleted, so that the last check can show the deletion reaching the
  // favourites too.
  await xiaomei('member_favorites/favorites_add', chair)
  await xiaomei(`${own}/delete_items`, chair)
  expect(await guest(detail, chair)).toMatchObject({ code: 1 })
  const saved = await xiaomei('member_favorites/favorites_list', { scope: 'used' })
  expect(column(saved, 'favorites_list', 'items_id')).not.toContain(1012)
})

test('only its owner can change a thing, and nobody can buy from themselves', async () => {
  const { as, guest } = createCaller()
  const wang = await as('wangshifu')
  // Comparing the whole list before and after shows that the refused calls changed no field of
  // anything on it.
  const before = await guest(list, { limit: 50 })
  for (const [action, fields] of Object.entries({
    bump_items: {},
    delete_items: {},
    edit_items_basic: { title: '改个名字' },
    update_trade_status: { trade_status: 'paused' },
  })) {
    expect(await wang(`${own}/${action}`, { items_id: 1012, ...fields })).toMatchObject({ code: 1 })
  }
  expect(await guest(list, { limit: 50 })).toEqual(before)

  const talk = { items_id: 1007, lang: 'ko' }
  // This refusal arrives as an error inside the data, so the code isn't what to look at.
  expect(await wang('member_chat/prepare_trade_chat', talk)).toMatchObject({
    data: { error: expect.stringContaining('self') },
  })
})

test('the form of a flat sets its price and its trade status', async () => {
  const { as, guest } = createCaller()
  const flat = { items_id: 1202 }
  const change = { price: '1500', market_price: '1500', estate_trade_status: 'completed' }
  await (
    await as('13800001234')
  )(`${own}/edit_items_basic`, { ...flat, ...change })
  // The room count wasn't sent; finding it here shows that the form's facts are merged into the
  // old ones.
  expect((await guest(detail, flat)).data.items_info).toMatchObject({
    items_price: '1500',
    items_marketprice: '1500',
    personal_trade_status: 'completed',
    estate_room_count: 2,
  })
})

test('a trade goes from one talk to a review', async () => {
  const { as, guest } = createCaller()
  const [buyer, seller] = [await as('sora'), await as('xiaomei')]
  const chair = { items_id: 1012 }
  const first = await buyer('member_chat/prepare_trade_chat', chair)
  expect(first.data).toMatchObject({ seller_uni_uid: 'u-xiaomei', seller_member_id: 101 })
  // Asking again returns the same conversation instead of opening a second one.
  expect(await buyer('member_chat/prepare_trade_chat', chair)).toEqual(first)

  const waiting = async () => (await buyer(`${own}/used_review_list`)).data.count
  expect(await waiting()).toBe(0)
  // The conversation opened above is what makes this buyer the one who is asked for a review.
  await seller(`${own}/update_trade_status`, { ...chair, trade_status: 'completed' })
  expect(await waiting()).toBe(1)

  const review = { ...chair, score: 5, content: '허리가 편해요' }
  // The seller isn't the buyer of the sale, so the attempt is refused and the review stays open
  // for the buyer.
  expect(await seller(`${own}/save_used_review`, review)).toMatchObject({ code: 1 })
  await buyer(`${own}/save_used_review`, review)
  expect(await waiting()).toBe(0)
  const ratings = await guest('items/items_evaluate', chair)
  expect(ratings.data).toMatchObject({ count: 1, good: 1, list: [{ geval_scores: 5 }] })
})

test('the runner alone moves a pickup on, and buyers may ask once it has arrived', async () => {
  const { as, guest } = createCaller()
  const washer = async () => (await guest(detail, { items_id: 1008 })).data.pickup_service
  expect(await washer()).toMatchObject({ status: 'picking', chat_allowed: 0 })

  // No item id is sent: the fields name the seller, the city, and the status before and after.
  const picked = {
    seller_member_id: 103,
    city: '延吉',
    status: 'picked',
    current_status: 'picking',
  }
  const update = 'member_pickup/update_status'
  expect(await (await as('xiaomei'))(update, picked)).toMatchObject({ code: 1 })
  const runner = await as('wangshifu')
  // The same runner with another city is refused; only the city differs from the call that
  // succeeds next.
  expect(await runner(update, { ...picked, city: '珲春' })).toMatchObject({ code: 1 })
  expect(await runner(update, picked)).toMatchObject({ code: 0 })
  expect(await washer()).toMatchObject({ status: 'picked', chat_allowed: 1 })
})

test('a new video shows with the third look', async () => {
  const { guest } = createCaller()
  const looks = []
  // The looks have to go through the detail action, since asking for a list doesn't lower the
  // video's wait count.
  for (let look = 0; look < 3; look++) {
    const { data } = await guest(detail, { items_id: 1009 })
    looks.push([data.video_processing, (data.video_sources as string[]).length])
  }
  expect(looks).toEqual([
    [1, 0],
    [1, 0],
    [0, 1],
  ])
})
