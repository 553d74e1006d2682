import { expect, test } from 'vitest'
import { column, createCaller } from '../tests/support/service'
import { pictureNames } from './pictures'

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

type Row = Record<string, unknown>

test.each(kinds)('$list: a bump moves up, once, and only for its owner', async (kind) => {
  const { as, guest } = createCaller()
  const [name, id] = Object.entries(kind.oldest)[0] ?? ['', 0]
  const place = async () => {
    const reply = await guest(kind.list, { limit: 50 })
    return column(reply, 'items_list', name).indexOf(id)
  }
  expect(await place()).toBeGreaterThan(0)
  expect(await (await as('sora'))(kind.bump, kind.oldest)).toMatchObject({ code: 1 })
  const owner = await as(kind.owner)
  expect(await owner(kind.bump, kind.oldest)).toMatchObject({ code: 0 })
  expect(await place()).toBe(0)
  expect(await owner(kind.bump, kind.oldest)).toMatchObject({ code: 1 })
})

test.each(kinds)('$list: every picture that it names exists', async ({ list, detail }) => {
  const { guest } = createCaller()
  const rows = await guest(list, { limit: 50 })
  const replies = [
    rows,
    ...(await Promise.all((rows.data.items_list as Row[]).map((row) => guest(detail, row)))),
  ]
  const named = JSON.stringify(replies).matchAll(/common\/([^"]+?)(?:_1280)?\.jpg/g)
  const missing = [...named]
    .map(([, name = '']) => name)
    .filter((name) => !pictureNames.includes(name))
  expect(missing).toEqual([])
})

test('a table is taken while its booking lives', async () => {
  const { as, guest } = createCaller()
  const [host, visitor] = [await as('haneul'), await as('xiaomei')]
  const move = (call: typeof host, fields: object) =>
    call('member_pension/update_reservation_status', fields)
  const booked = async (index: number) => {
    const { data } = await guest('pension/detail', { items_id: 2001 })
    return ((data.listing_info as Row).calendar_days as Row[])[index]
  }
  expect(await booked(1)).toMatchObject({
    booked_times: ['19:00'],
    booked_table_times: { table_1: ['19:00'] },
  })
  expect(await booked(3)).toMatchObject({ day_state: 'blocked' })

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
  expect(await stock()).toEqual([60, 24, 8])
  const cancel = { reservation_id: 3901, reservation_status: 'cancelled' }
  const update = 'member_agriculture/update_reservation_status'
  expect(await buyer(update, cancel)).toMatchObject({ code: 0 })
  expect(await buyer(update, cancel)).toMatchObject({ code: 1 })
  expect(await stock()).toEqual([62, 24, 9])
})

test('what a seller takes down leaves the public lists, and its orders stay', async () => {
  const { as, guest } = createCaller()
  const seller = await as('xiaomei')
  const listing = { items_id: 3004 }
  const shown = async (fields = {}) => {
    const reply = await guest('agriculture/listings', { limit: 50, ...fields })
    return column(reply, 'items_list', 'items_id').includes(3004)
  }
  const set = (status: string) =>
    seller('member_agriculture/update_listing_status', { ...listing, status })
  const done = { include_completed: 1 }
  for (const [status, publicly, withDone] of [
    ['paused', false, false],
    ['completed', false, true],
    ['available', true, true],
    ['deleted', false, false],
  ] as const) {
    expect(await set(status)).toMatchObject({ code: 0 })
    expect([status, await shown(), await shown(done)]).toEqual([status, publicly, withDone])
  }
  const received = await seller('member_agriculture/host_reservations')
  expect(column(received, 'reservation_list', 'items_id')).toContain(3004)
})

test('a chosen applicant always gets a day to answer, and a full lesson closes', async () => {
  const { as, guest } = createCaller()
  const [host, applicant] = [await as('wangshifu'), await as('xiaomei')]
  const choose = (post_id: number, application_id: number) =>
    host('member_lesson/update_application_status', {
      ...{ post_id, application_id, application_status: 'selected' },
      ...{ assigned_work_date: '', recruiter_note: '' },
    })
  const lesson = async (post_id: number) =>
    (await applicant('member_lesson/detail', { post_id })).data.lesson_info as Row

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
  expect(await lesson(4001)).toMatchObject({ application_closed: 0, can_apply: 1 })
  await choose(4001, 4903)
  expect(await lesson(4001)).toMatchObject({ application_closed: 1, can_apply: 0 })
  expect(await guest('member_lesson/detail', { post_id: 4001 })).toMatchObject({ login: -1 })
})
