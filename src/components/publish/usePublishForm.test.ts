/*
 * Runs the publish form with real kinds against a test platform, from typed fields to the request,
 * the toast and the page that follows. `openForm` sets the form up inside a test page and lays the
 * fields over the empty ones; `submitted` taps and lets the faked time pass. What the member would
 * notice is read from `phone.seen` in order, what was sent from the service's calls, and what
 * other pages are told from the stored notes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { greetMember } from '~/common/lastMember'
import { clearAllSessions, endMember } from '~/common/memberSession'
import { notes } from '~/config/signals'
import { storedItem } from '~/data/publishMedia'
import type { UsedThingForm } from '~/data/usedGoods/publishThing'
import { readNote } from '~/platform/store'
import { cafe } from './kinds/cafe'
import { car } from './kinds/car'
import { flat } from './kinds/flat'
import { produce } from './kinds/produce'
import { usedThing } from './kinds/usedThing'
import type { PublishKind } from './publishKind'
import { usePublishForm } from './usePublishForm'

const publish = 'member_personal_store/publish_items'
const edit = 'member_personal_store/edit_items_basic'
let phone: TestPlatform

beforeEach(() => {
  // Only `setTimeout` is faked, so the form's pauses of 950 and 500 ms pass on command while
  // promises settle as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  phone = createTestPlatform()
  // Vitest runs a function returned from `beforeEach` after the test, so no faked timer reaches
  // the next one.
  return () => vi.useRealTimers()
})

const filled: Partial<UsedThingForm> = {
  title: '九成新的电饭锅',
  description: '搬家用不上了',
  category: { id: 121, name: '厨房电器', path: '家电 / 厨房电器' },
  price: { amount: '80', isFree: false, isNegotiable: false },
  place: { text: '延吉 北大区' },
}

function openForm<Form extends object>(kind: PublishKind<Form>, fields: object = {}, query = {}) {
  const { state, page, cover } = openTestPage(() => usePublishForm(kind), query)
  // Whole values are replaced, not merged: a case that gives `pickup` without `timeEnd` really has
  // none.
  Object.assign(state.form, fields)
  return { ...state, page, cover }
}
const callsTo = (action: string) => phone.service.calls.filter((call) => call.action === action)
const loginPage = `open /pages/account/login?returnUrl=${encodeURIComponent('/pages/test')}`
const toasts = () => phone.seen.filter((line) => line.startsWith('toast'))

async function submitted(form: Pick<ReturnType<typeof openForm>, 'submit'>) {
  const through = form.submit()
  // After a success `submit` settles only when 1450 ms have passed, so awaiting it first would
  // hang. The 10 seconds also cover the reply that one test delays by 500 ms.
  await vi.advanceTimersByTimeAsync(10_000)
  await through
}

const estate = { ...filled, buildingUsage: '住宅' }
const pickup = { isOn: true, phone: '1', timeStart: '09:00', timeEnd: '11:00' }
const driven = { bodyType: 'suv', modelYear: '2019', registrationDate: '2019-03' }
const free = { amount: '0', isFree: true, isNegotiable: false }
const media = (...states: ('uploading' | 'fail')[]) =>
  states.map((uploadStatus) => ({ ...storedItem('image', {}), uploadStatus }))

// Each case names the kind, the fields, the single toast and the marked rows. The toast comes from
// the first failing check, the marks from all of them: with nothing typed, one text is said and
// five rows are marked. What is missing from the marks counts too: the car for nothing shows that
// '８５，０００' and '1,498' pass as numbers, while '8万' does not. The cast is needed because the kinds
// have different form types.
test.each<[string, PublishKind<never>, object, string, string[]]>([
  [
    'nothing typed',
    usedThing,
    {},
    '请填写所有必填项',
    ['title', 'description', 'place', 'category', 'price'],
  ],
  ['no category', usedThing, { ...filled, category: { id: 0 } }, '请选择分类', ['category']],
  [
    'a price of 0 and no category',
    usedThing,
    { ...filled, price: free, category: { id: 0 } },
    '请选择分类',
    ['category'],
  ],
  [
    'a pickup without a day',
    usedThing,
    { ...filled, pickup: { isOn: true, phone: '1', timeStart: '09:00' } },
    '请选择可取件日期',
    ['pickup.date', 'pickup.timeEnd'],
  ],
  [
    'a pickup on a day that is over',
    usedThing,
    { ...filled, pickup: { ...pickup, date: '2026-12-31' } },
    '请选择可取件日期',
    ['pickup.date'],
  ],
  [
    'one file under way and one failed',
    usedThing,
    { ...filled, media: media('fail', 'uploading') },
    '请等待上传完成后再提交',
    ['media'],
  ],
  [
    'a banned word',
    usedThing,
    { ...filled, description: '可以赌博' },
    '内容包含违规词，请修改后再发布',
    ['description'],
  ],
  [
    'areas of 0, rooms that would be stored as 0, and no price',
    flat,
    { ...estate, supplyAreaSqm: '0', roomCount: '3室', floorCurrent: '-1', price: { amount: '' } },
    '请填写完整房地产信息',
    ['supplyAreaSqm', 'privateAreaSqm', 'roomCount', 'price'],
  ],
  [
    'a car for nothing',
    car,
    {
      ...filled,
      ...driven,
      mileageKm: '８５，０００',
      displacementCc: '1,498',
      price: { amount: '0' },
    },
    '请输入车辆价格',
    ['price'],
  ],
  [
    'a mileage that would be stored as 0',
    car,
    { ...filled, ...driven, mileageKm: '8万', displacementCc: '1498' },
    '请填写完整车辆信息',
    ['mileageKm'],
  ],
] as never)('%s', async (_what, kind, fields, said, marked) => {
  await phone.login()
  const form = openForm(kind, fields)
  // Awaited without moving the timers, as a form stopped by its checks never gets to the pauses
  // after publishing.
  await form.submit()
  expect(toasts()).toEqual([`toast ${said}`])
  expect(Object.keys(form.messages.value).sort()).toEqual([...marked].sort())
  expect(callsTo(publish)).toEqual([])
})

test('a banned word is named where it was written, within a longer one, too', async () => {
  // 꺼져요 is part of an ordinary sentence here, so the message has to quote the 꺼져 inside it for the
  // writer to find the spot.
  const form = openForm(usedThing, { ...filled, description: '화면이 가끔 꺼져요' })
  await form.submit()
  expect(form.messages.value.description).toContain('꺼져')
})

test('two taps publish once, and the home tab shows it', async () => {
  await phone.login()
  const form = openForm(usedThing, filled)
  const taps = Promise.all([form.submit(), form.submit()])
  await vi.waitFor(() => expect(form.successNoticeVisible.value).toBe(true))
  // A third tap while the notice shows: `send` is still in its pause, so the form must still count
  // as busy.
  void form.submit()
  await vi.runAllTimersAsync()
  await taps
  expect(callsTo(publish)).toHaveLength(1)
  expect(phone.seen).toEqual(['tab /pages/home/index'])
  expect(readNote(notes.homeFeedChanged)).toBeTruthy()
})

test('whoever has gone back meanwhile stays there, and the home tab hears of it', async () => {
  await phone.login()
  const form = openForm(usedThing, filled)
  // The delay keeps the reply under way while the page is left below.
  phone.service.next({ action: publish, delay: 500 })
  const through = submitted(form)
  await form.page.leave()
  form.page.run('unload')
  await through
  // `tell` runs before `goOn`, so the note is written although `goOn` then finds the page no
  // longer on top and moves nowhere.
  expect(phone.seen).toEqual(['back'])
  expect(readNote(notes.homeFeedChanged)).toBeTruthy()
})

// The last column says whether the home tab is told despite the failure. Only the lost reply does
// so: the post may be out, so `send` calls `tell` before it throws again, and the question names
// the list where the member can look.
test.each([
  ['a refusal', { error: '今天发得太多了' }, 'toast 今天发得太多了', false],
  ['a lost reply', { lose: true }, /^confirm .*“我的闲置”/, true],
  [
    'an ended login',
    { text: '{"code":1,"login":-1,"data":{"error":"请先登录"}}', times: 3 },
    /^open .*login.*pages%2Ftest$/,
    false,
  ],
])('%s keeps what was typed, and the next tap sends it', async (_what, answer, said, maybeOut) => {
  await phone.login()
  greetMember()
  const form = openForm(usedThing, filled)
  phone.service.next({ action: publish, ...answer })
  await submitted(form)
  expect(phone.seen).toEqual([expect.stringMatching(said)])
  expect(form.form).toMatchObject(filled)
  expect(Boolean(readNote(notes.homeFeedChanged))).toBe(maybeOut)
  // The queued answers are used up by now, so the same form goes through without being typed
  // again.
  await submitted(form)
  expect(phone.seen.at(-1)).toBe('tab /pages/home/index')
})

// Both forms come from the same `cafe` kind; the title stays out of the second because each form
// writes to its own copy of the empty fields.
test('what somebody typed and left is in no form that opens later', () => {
  openForm(cafe).change('title', '只给自己看的')
  expect(openForm(cafe).form.title).toBe('')
})

test('a guest reads that it takes a login, and goes on typing', async () => {
  const form = openForm(usedThing, filled)
  await submitted(form)
  expect(phone.seen).toEqual(['toast 请先登录商城后再使用'])
  expect(form.form).toMatchObject(filled)
})

test('a tap leads to the login whoever had one that has merely ended', async () => {
  await phone.login()
  greetMember()
  // This leaves a login that has ended, which sends a tap to the login page; `endMember` further
  // down turns the member into a guest, who only gets the text.
  clearAllSessions()
  openForm(usedThing, {}, { mode: 'edit', items_id: '1001' })
  // Its photo has failed for want of a login.
  const form = openForm(usedThing, { ...filled, media: media('fail') })
  await submitted(form)
  form.change('media', [])
  endMember()
  await submitted(form)
  const guestText = 'toast 请先登录商城后再使用'
  // The first text comes from the edit, which reads as soon as it opens; the other two entries
  // come from the two taps.
  expect(phone.seen).toEqual([guestText, loginPage, guestText])
  expect(form.form).toMatchObject(filled)
})

test('who logs in only now finds name and number, and empties them for good', async () => {
  const farm = openForm(produce)
  const thing = openForm(usedThing)
  thing.change('pickup', { ...thing.form.pickup, isOn: true, memo: '三楼' })
  farm.change('title', '早上摘的玉米')
  const known = () => [farm.form.contactName, farm.form.contactMobile, thing.form.pickup.phone]
  const comeBack = async () => {
    for (const { cover } of [farm, thing]) {
      cover()
      cover(false)
    }
    await vi.advanceTimersByTimeAsync(100)
  }
  // Without a login nothing is filled in, and the form must not count as filled, or the next
  // return would bring nothing either.
  await comeBack()
  expect(known()).toEqual(['', '', ''])

  await phone.login()
  await comeBack()
  expect(known()).toEqual(['林小梅', '13700000101', '13700000101'])
  expect(farm.form.title).toBe('早上摘的玉米')
  // What `fill` returns is assigned over the form, replacing `pickup` as a whole, so it has to
  // carry along the switch and the memo already there.
  expect(thing.form.pickup).toMatchObject({ isOn: true, memo: '三楼' })
  farm.change('contactName', '')
  await comeBack()
  expect(farm.form.contactName).toBe('')
})

test('an edit that could not be read is read again, never saved empty', async () => {
  await phone.login()
  const detail = 'used_home/items_detail'
  phone.service.next({ action: detail, drop: true })
  // Answers the second read, which the first tap starts. A reply without an item has to count as
  // failed, or the form would open empty and could be saved that way.
  phone.service.next({ action: detail, text: '{"code":0,"data":{}}' })
  const form = openForm(usedThing, {}, { mode: 'edit', items_id: '1001' })
  await vi.waitFor(() => expect(form.state.value).toBe('error'))
  await form.submit()
  expect(form.state.value).toBe('error')
  // Still no save: a tap outside of `done` only reads, and this third read gets the stored item.
  await form.submit()
  expect(form.form.title).toContain('自行车')
  expect(callsTo(edit)).toEqual([])

  await submitted(form)
  // The id goes out as a number though the query holds text, and both stored pictures are sent
  // along with the save.
  expect(callsTo(edit)[0]?.fields).toMatchObject({ items_id: 1001, image_names: { length: 2 } })
  expect(phone.seen.at(-1)).toBe('back')
  expect(readNote(notes.myContentChanged)).toBeTruthy()
})
