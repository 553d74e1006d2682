/*
 * Drives restaurants, produce and lessons through the service's actions, as signed-in members and
 * as a guest. A caller is made anew in each test, and the fixed ids and stock numbers count on its
 * data being as at the start. Within a test the order of steps matters, since later expectations
 * read what earlier calls have changed. Member actions make a change, and public lists and details
 * are often what shows its effect. A reply's code is 0 when an action went through and 1 when it
 * was refused.
 */
import { expect, test } from 'vitest'
import { column, createCaller, pictureNames } from '../tests/support/service'

/**
 * The object in oldest does double duty: it is sent as the fields of the bump, and its key names
 * the id column of the list, which is post_id for lessons. The entry must not stand first in its
 * list at the start, or the move could not be seen.
 */
const kinds = [
  {
    list: 'pension/listings',
    detail: 'pension/detail',
    bump: 'member_pension/bump_listing',
    owner: 'haneul',
    oldest: { items_id: 2008 },
  },
  {
    list: 'agriculture/listings',
    detail: 'agriculture/detail',
    bump: 'member_agriculture/bump_listing',
    owner: 'xiaomei',
    oldest: { items_id: 3011 },
  },
  {
    list: 'lesson/listings',
    detail: 'lesson/detail',
    bump: 'member_lesson/bump_post',
    owner: 'xiaomei',
    oldest: { post_id: 4011 },
  },
]

/**
 * Replies are untyped, so their rows are cast to this before a field is read.
 */
type Row = Record<string, unknown>

test.each(kinds)('$list: a bump moves up, once, and only for its owner', async (kind) => {
  const { as, guest } = createCaller()
  // Splits { items_id: 2008 } into 'items_id' and 2008; the fallback only satisfies the type of an
  // indexed access.
  const [name, id] = Object.entries(kind.oldest)[0] ?? ['', 0]
  const place = async () => {
    // The list is asked for anew each time, with a limit high enough that the oldest entry is not
    // left to a later page.
    const reply = await guest(kind.list, { limit: 50 })
    return column(reply, 'items_list', name).indexOf(id)
  }
  // Above 0 shows two things: the entry is in the list, as indexOf would give -1 otherwise, and it
  // is not yet at the top.
  expect(await place()).toBeGreaterThan(0)
  expect(await (await as('sora'))(kind.bump, kind.oldest)).toMatchObject({ code: 1 })
  const owner = await as(kind.owner)
  expect(await owner(kind.bump, kind.oldest)).toMatchObject({ code: 0 })
  expect(await place()).toBe(0)
  // The same owner and the same fields as a moment ago, so only the earlier bump can be the reason
  // for the refusal.
  expect(await owner(kind.bump, kind.oldest)).toMatchObject({ code: 1 })
})

test.each(kinds)('$list: every picture that it names exists', async ({ list, detail }) => {
  const { guest } = createCaller()
  const rows = await guest(list, { limit: 50 })
  // A row of the list serves as the fields of the detail call, because it carries its own items_id
  // or post_id.
  const replies = [
    rows,
    ...(await Promise.all((rows.data.items_list as Row[]).map((row) => guest(detail, row)))),
  ]
  // The lazy group leaves the size suffix out: common/cover-1_1280.jpg and common/cover-1.jpg both
  // give cover-1.
  const named = JSON.stringify(replies).matchAll(/common\/([^"]+?)(?:_1280)?\.jpg/g)
  const missing = [...named]
    .map(([, name = '']) => name)
    .filter((name) => !pictureNames.includes(name))
  // Comparing with an empty list, not a count, makes a failure print the names that are missing.
  expect(missing).toEqual([])
})

test('a table is taken while its booking lives', async () => {
  const { as, guest } = createCaller()
  const [host, visitor] = [await as('haneul'), await as('xiaomei')]
  const move = (call: typeof host, fields: object) =>
    call('member_pension/update_reservation_status', fields)
  // Reads one day of the calendar as a guest sees it, by its index, and afresh on each call so
  // that a change of status shows.
  const booked = async (index: number) => {
    const { data } = await guest('pension/detail', { items_id: 2001 })
    return ((data.listing_info as Row).calendar_days as Row[])[index]
  }
  expect(await booked(1)).toMatchObject({
    booked_times: ['19:00'],
    booked_table_times: { table_1: ['19:00'] },
  })
  expect(await booked(3)).toMatchObject({ day_state: 'blocked' })

  // This booking belongs to the visitor. Neither they may confirm it nor a third member cancel it;
  // the host's call below then finds it still waiting.
  const waiting = { reservation_id: 2902, reservation_status: 'confirmed' }
  expect(await move(visitor, waiting)).toMatchObject({ code: 1 })
  expect(
    await move(await as('sora'), { ...waiting, reservation_status: 'cancelled' }),
  ).toMatchObject({ code: 1 })
  await move(host, { ...waiting, table_id: 'table_2', host_confirm_note: '等你们' })
  expect(await booked(6)).toMatchObject({ booked_table_times: { table_2: ['18:00'] } })
  const mine = await visitor('member_pension/my_reservations')
  expect(mine.data.reservation_list).toContainEqual(
    expect.objectContaining({
      reservation_id: 2902,
      reservation_status: 'confirmed',
      seat_option: 'hall',
      host_confirm_note: '等你们',
    }),
  )

  // An array has to match in full here, so the empty booked_times proves that 19:00 is free again.
  // The host cannot bring the cancelled booking back afterwards.
  await move(visitor, { reservation_id: 2901, reservation_status: 'cancelled' })
  expect(await booked(1)).toMatchObject({ booked_times: [], booked_table_times: {} })
  expect(await move(host, { reservation_id: 2901, reservation_status: 'confirmed' })).toMatchObject(
    { code: 1 },
  )
})

test('a cancelled order gives its produce back, once', async () => {
  const { as, guest } = createCaller()
  const buyer = await as('xiaomei')
  const stock = async () => {
    const { data } = await guest('agriculture/detail', { items_id: 3001 })
    return ((data.listing_info as Row).produce_items as Row[]).map((item) => item.stock)
  }
  // The three numbers are the stock of the listing's products, in their order.
  expect(await stock()).toEqual([60, 24, 8])
  const cancel = { reservation_id: 3901, reservation_status: 'cancelled' }
  const update = 'member_agriculture/update_reservation_status'
  expect(await buyer(update, cancel)).toMatchObject({ code: 0 })
  expect(await buyer(update, cancel)).toMatchObject({ code: 1 })
  // The order held two of the first product and one of the third: 60 + 2 and 8 + 1. Had the second
  // cancel counted too, this would read 64 and 10.
  expect(await stock()).toEqual([62, 24, 9])
})

test('what a seller takes down leaves the public lists, and its orders stay', async () => {
  const { as, guest } = createCaller()
  const seller = await as('xiaomei')
  const listing = { items_id: 3004 }
  // Looks for the listing in the public list; the extra fields let the same check run with
  // completed ones included.
  const shown = async (fields = {}) => {
    const reply = await guest('agriculture/listings', { limit: 50, ...fields })
    return column(reply, 'items_list', 'items_id').includes(3004)
  }
  const set = (status: string) =>
    seller('member_agriculture/update_listing_status', { ...listing, status })
  const done = { include_completed: 1 }
  // Each row is a status, whether the plain list shows it, and whether the list with completed
  // ones does. The order counts: 'available' proves the way back from 'completed', and 'deleted'
  // comes last.
  for (const [status, publicly, withDone] of [
    ['paused', false, false],
    ['completed', false, true],
    ['available', true, true],
    ['deleted', false, false],
  ] as const) {
    expect(await set(status)).toMatchObject({ code: 0 })
    // The status stands in both arrays only so that a failure tells which row it was.
    expect([status, await shown(), await shown(done)]).toEqual([status, publicly, withDone])
  }
  const received = await seller('member_agriculture/host_reservations')
  expect(column(received, 'reservation_list', 'items_id')).toContain(3004)
})

test('a chosen applicant always gets a day to answer, and a full lesson closes', async () => {
  const { as, guest } = createCaller()
  const [host, applicant] = [await as('wangshifu'), await as('xiaomei')]
  // The day is sent empty on purpose, so that the service has to choose one itself.
  const choose = (post_id: number, application_id: number) =>
    host('member_lesson/update_application_status', {
      ...{ post_id, application_id, application_status: 'selected' },
      ...{ assigned_work_date: '', recruiter_note: '' },
    })
  const lesson = async (post_id: number) =>
    (await applicant('member_lesson/detail', { post_id })).data.lesson_info as Row

  // The rules are read before the choice; their first date is the one the applicant must be given.
  const { day_rules } = await lesson(4005)
  await choose(4005, 4905)
  expect(await lesson(4005)).toMatchObject({
    selected_count: 1,
    has_applied: 1,
    my_application: { assigned_work_date: (day_rules as Row[])[0]?.date },
  })

  await choose(4001, 4902)
  const received = await host('member_lesson/host_applications', { post_id: 4001 })
  expect(column(received, 'application_list', 'assigned_work_date')[0]).toMatch(/^\d{4}-\d\d-\d\d$/)
  // One chosen applicant leaves this lesson open; the second one fills it, which turns both flags
  // over.
  expect(await lesson(4001)).toMatchObject({ application_closed: 0, can_apply: 1 })
  await choose(4001, 4903)
  expect(await lesson(4001)).toMatchObject({ application_closed: 1, can_apply: 0 })
  // An action of members answers a guest with login -1, even for a lesson that exists.
  expect(await guest('member_lesson/detail', { post_id: 4001 })).toMatchObject({ login: -1 })
})

/** The first product of the listing, unless told otherwise; everything else is as it should be. */
const order = ({
  items_id = 3001,
  ...fields
}: {
  /**
   * The product id follows from the listing: 3001 gives 30011, and 3003 gives 30031. As fields are
   * spread last, a case replaces just what it names.
   */
  items_id?: number
  [field: string]: unknown
}) => ({
  ...{ items_id, delivery_mode: 'pickup', contact_name: '小梅', contact_mobile: '137' },
  selected_items: [{ item_id: items_id * 10 + 1, quantity: 1 }],
  ...fields,
})

// A case departs from a valid order in what its name says, so that nothing else explains the
// refusal. Product 30013 has a stock of 8, which makes 9 the smallest quantity that is too many.
test.each([
  ['more than there is', order({ selected_items: [{ item_id: 30013, quantity: 9 }] })],
  ['less than one', order({ selected_items: [{ item_id: 30013, quantity: -1 }] })],
  ['what is not sold here', order({ selected_items: [{ item_id: 30041, quantity: 1 }] })],
  ['nothing', order({ selected_items: [] })],
  ["a delivery to somebody else's address", order({ delivery_mode: 'delivery', address_id: 6 })],
  [
    'a delivery by a seller who brings nothing',
    order({ items_id: 3003, delivery_mode: 'delivery', address_id: 1 }),
  ],
  ['a pickup where all is brought', order({ items_id: 3006 })],
  ['something that is off sale', order({ items_id: 3012 })],
  ['without a number to call', order({ contact_mobile: ' ' })],
])('nobody can order %s', async (_what, fields) => {
  const { as } = createCaller()
  const [buyer, neighbour] = [await as('xiaomei'), await as('sora')]
  const address = { true_name: '소라', mob_phone: '137', address: '3동 201호' }
  const { data } = await neighbour('member_address/address_add', address)
  // Makes sure that address 6 exists and is the neighbour's. Without this the case that uses it
  // could be refused merely because there is no such address.
  expect(data).toEqual({ address_id: 6 })
  expect(await buyer('member_agriculture/reserve', fields)).toMatchObject({ code: 1 })
})

test('an order takes its produce from the stock and reaches the seller', async () => {
  const { as, guest } = createCaller()
  const [buyer, seller] = [await as('xiaomei'), await as('13800001234')]
  const { data } = await buyer('member_agriculture/publish_meta')
  // Takes an address of the buyer's own, as a delivery to another member's is refused.
  const [place] = data.address_list as Row[]
  const wanted = order({
    ...{ delivery_mode: 'delivery', address_id: place?.address_id },
    selected_items: [{ item_id: 30013, quantity: 1 }],
  })
  expect(await buyer('member_agriculture/reserve', wanted)).toMatchObject({ code: 0 })

  const detail = await guest('agriculture/detail', { items_id: 3001 })
  const left = (detail.data.listing_info as Row).produce_items as Row[]
  // Only the ordered product goes down, from 8 to 7.
  expect(left.map(({ stock }) => stock)).toEqual([60, 24, 7])
  const received = await seller('member_agriculture/host_reservations')
  // The new order has to be the first row. It carries the address as text and the number sent with
  // the order, not the one in the buyer's account.
  expect((received.data.reservation_list as Row[])[0]).toMatchObject({
    ...{ reservation_status: 'pending', delivery_mode: 'delivery', total_amount: 68 },
    ...{
      address_text: '吉林省 延边朝鲜族自治州 延吉 北大区 北大早市东侧 5 号楼 302',
      contact_mobile: '137',
    },
  })
})

const contact = { contact_name: '소라', contact_mobile: '137' }

test.each([
  ['twice', 'xiaomei', { post_id: 4001, ...contact }],
  ['to an own lesson', 'wangshifu', { post_id: 4001, ...contact }],
  ['to a closed one', 'sora', { post_id: 4009, ...contact }],
  ['to a paused one', 'sora', { post_id: 4012, ...contact }],
  ['to a full one', 'sora', { post_id: 4008, ...contact }],
  ['without a number to call', 'sora', { post_id: 4001, contact_name: '소라' }],
])('nobody can apply %s', async (_how, name, fields) => {
  // With a new caller for each case, 'twice' rests on an application that is there from the start.
  const { as } = createCaller()
  expect(await (await as(name))('member_lesson/apply', fields)).toMatchObject({ code: 1 })
})

test('only a chosen applicant answers for the day, and the host hears it', async () => {
  const { as } = createCaller()
  const [host, applicant] = [await as('wangshifu'), await as('haneul')]
  const answer = (availability_status: string) =>
    applicant('member_lesson/update_availability', { application_id: 4902, availability_status })
  // The same answer is refused before the choice and accepted after it, so being chosen is what
  // makes the difference.
  expect(await answer('available')).toMatchObject({ code: 1 })
  const choice = { post_id: 4001, application_id: 4902, application_status: 'selected' }
  await host('member_lesson/update_application_status', choice)
  expect(await answer('available')).toMatchObject({ code: 0 })
  const received = await host('member_lesson/host_applications', { post_id: 4001 })
  expect(column(received, 'application_list', 'availability_status')[0]).toBe('available')
})

test('the heart of a lesson stands in the common list of favourites', async () => {
  const { as } = createCaller()
  const member = await as('sora')
  const saved = async () =>
    column(await member('member_favorites/favorites_list'), 'favorites_list', 'items_id')
  await member('member_lesson/favorite_add', { post_id: 4003 })
  expect(await saved()).toEqual([4003])
  // Several ids travel as one string with commas, and the reply keeps only those that are
  // favourites.
  const checked = await member('member_lesson/favorite_check', { post_ids: '4001,4003' })
  expect(checked.data.favorite_ids).toEqual([4003])
  await member('member_lesson/favorite_del', { post_id: 4003 })
  expect(await saved()).toEqual([])
})
