/*
 * Runs the my-content page against a simulated platform and checks which cards it shows, in what
 * order, and what can be done with them. Before each test a new platform is made and a member logs
 * in; open() then mounts the page and waits for its first load. Pages opened in one test share
 * that platform, so one can see what another has changed. An answer queued with service.next
 * replaces one coming reply, so it has to be queued before the call it is meant for.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { ensureApiKey, getApiKey } from '~/common/memberSession'
import type { KindName } from '~/config/kinds'
import { notes } from '~/config/signals'
import { fetchPostDetail } from '~/data/community/details'
import { leaveGroup } from '~/data/community/memberships/changes'
import { leaveNote } from '~/platform/store'
import { priceText, statusText, typeText, type ContentCard } from './cards'
import { bumpCard, formOf, statesOf } from './managing'
import { useMyContent } from './useMyContent'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('xiaomei')
})

/**
 * find and ids read the cards at each call, so they follow what happens after opening. An id that
 * isn't listed comes out of find as undefined, though its type says otherwise.
 */
async function open(query = {}) {
  const opened = openTestPage(useMyContent, query)
  const { state } = opened
  await vi.waitFor(() => expect(state.state.value).toBe('done'))
  const find = (id: number) => state.cards.value.find((card) => card.id === id)!
  const ids = () => state.cards.value.map(({ id }) => id)
  return { ...opened, ...state, find, ids }
}

test('things, cars and flats mix by time, and the one that was asked for comes first', async () => {
  const { cards } = await open()
  const kinds = new Set(cards.value.map(({ kind }) => kind))
  expect(kinds).toEqual(new Set(['usedThing', 'car', 'flat']))
  const times = cards.value.map(({ sortTime }) => sortTime)
  // sort works in place: without the copy the list would be compared with itself.
  expect(times).toEqual([...times].sort((one, other) => other - one))

  const others = (id: number) => cards.value.map((card) => card.id).filter((each) => each !== id)
  // The last car is taken because moving one that already stands on top would show nothing.
  const car = cards.value.findLast(({ kind }) => kind === 'car')!
  const target = { target_common_id: String(car.commonId) }
  expect((await open({ ...target, target_type: 'usedCar' })).ids()).toEqual([
    car.id,
    ...others(car.id),
  ])
  // The number fits the car, but "life" is neither its list, "used", nor its kind, so nothing
  // moves.
  expect((await open({ ...target, target_type: 'life' })).ids()).toEqual(
    cards.value.map(({ id }) => id),
  )
})

test('the owner of a flat reserves it and takes it back, and it never becomes a used thing', async () => {
  const { find, changeStatus, remove, ids } = await open()
  const flat = find(1203)
  expect([typeText(flat), priceText(flat), formOf(flat)]).toEqual([
    '房地产',
    '¥ 728000.00',
    undefined,
  ])
  await changeStatus(flat, 'reserved')
  expect(statusText(find(1203))).toBe('预约中')
  // A page opened anew reads the list again, which shows that the service kept the state and not
  // just the card.
  expect(statusText((await open()).find(1203))).toBe('预约中')

  // Each removal asks once, hence two answers. The queued error meets the first removal, which has
  // to leave the card in the list.
  phone.answers.confirm.push(true, true)
  phone.service.next({ action: 'member_personal_store/delete_items', error: '系统繁忙' })
  await remove(find(1203))
  expect(ids()).toContain(1203)
  await remove(find(1203))
  expect(ids()).not.toContain(1203)
  expect(phone.seen).toEqual(expect.arrayContaining(['toast 系统繁忙', 'toast 已删除']))
})

test('a member whose key still works stays logged in without the account login', async () => {
  await ensureApiKey()
  // The key is fetched first and outlives these entries, so the page has to load with the key
  // alone, without the forced sync.
  for (const key of phone.stored.keys()) {
    if (key.startsWith('account_')) phone.platform.store.remove(key)
  }
  const key = getApiKey()
  expect((await open()).cards.value.length).toBeGreaterThan(0)
  expect(getApiKey()).toBe(key)
})

/**
 * An id above 0 is enough for the card to count as known, even with commonId 0. It has no post.
 */
const card = (kind: KindName, status: string): ContentCard => ({
  ...{ key: kind, kind, typeKey: '', id: 7, commonId: 0, title: '', cover: '', price: 0 },
  ...{ line: '', status, statusLabel: '' },
  ...{ sortTime: 0, lastBumpTime: 0, nextBumpTime: 0, bumpIntervalSeconds: 0 },
})

// "states" is how many states can be chosen, and "form" the folder of the edit page, left out
// where there is none. An article has the status '' and bumps while '', so it may; a lifePost has
// the same status but no entry in managed, and undefined is not ''.
test.each<[KindName, string, { bump: boolean; states: number; form?: string }]>([
  ['usedThing', 'available', { bump: true, states: 4, form: 'main' }],
  ['car', 'reserved', { bump: false, states: 4, form: 'usedCar' }],
  ['flat', 'available', { bump: true, states: 4 }],
  ['lesson', 'open', { bump: true, states: 3, form: 'tutoring' }],
  ['lesson', 'closed', { bump: false, states: 3, form: 'tutoring' }],
  ['produce', 'paused', { bump: false, states: 3, form: 'agriculture' }],
  ['restaurant', 'available', { bump: true, states: 0 }],
  ['restaurant', 'hidden', { bump: false, states: 0 }],
  ['article', '', { bump: true, states: 0 }],
  // Their numbers can be those of articles.
  ['lifePost', '', { bump: false, states: 0 }],
  ['meeting', '', { bump: false, states: 0 }],
  ['business', '', { bump: false, states: 0 }],
  ['cafe', '', { bump: false, states: 0 }],
])('a %s that is "%s" can be %j', (kind, status, wanted) => {
  const shown = card(kind, status)
  // An address like /pages/publish/main/form?mode=edit&… gives "main"; one that lacks the edit
  // mode gives undefined and fails the row.
  const form = formOf(shown)?.match(/^\/pages\/publish\/(\w+)\/form\?mode=edit&/)?.[1]
  expect({ bump: bumpCard.mayBump(shown), states: statesOf(shown).length, form }).toEqual({
    form: undefined,
    ...wanted,
  })
})

test('an article moves up, and nothing is asked about what has no number', async () => {
  const { cards, bump, ids } = await open({ mode: 'community' })
  const article = cards.value.findLast(({ kind }) => kind === 'article')!
  await bump.bump(article)
  expect(phone.service.calls.at(-1)).toMatchObject({
    action: 'member_community_hub/bump_post',
    fields: { theme_id: article.id },
  })
  expect(ids()[0]).toBe(article.id)
  expect((await open({ mode: 'community' })).ids()[0]).toBe(article.id)

  // With id and commonId both 0, send throws before it calls the service.
  await expect(bumpCard.send({ ...card('lesson', 'open'), id: 0 })).rejects.toThrow('失败')
})

test('the editor of a post opens once, with the whole text though the list leaves it out', async () => {
  const life = {
    id: 13,
    identity: 'local_life',
    item_type: 'article',
    title: '橘猫',
    desc: '不怕人',
  }
  const items_list = [{ ...life, class_id: 15, place: '延吉 北大区', can_edit: 1 }]
  // This page has to open before thin() queues its answer, or it would use that up. It stays
  // mounted to hear of the change made above it.
  const listBelow = await open({ mode: 'community' })
  const thin = () =>
    phone.service.next({
      action: 'member_neighborhood_hub/my_life_posts',
      text: JSON.stringify({ code: 0, data: { items_list } }),
    })
  thin()
  const query = { mode: 'community', target_id: '13', target_type: 'life', edit: '1' }
  const { editor, reload, find } = await open(query)
  // The editor opens later than the list is done, since it first fetches the text that the list
  // lacks.
  await vi.waitFor(() => expect(editor.isOpen.value).toBe(true))
  const { text } = await fetchPostDetail('lifePost', 13)
  expect(text).toContain('\n')
  expect(editor.form).toEqual({ title: '橘猫', body: text, place: '延吉 北大区' })

  editor.form.title = ''
  await editor.submit()
  expect(editor.messages.value.title).toBe('请输入标题')
  editor.form.title = '橘猫找到家了'
  // The editor closes only after the update has succeeded, so an error leaves it open with what
  // was typed.
  phone.service.next({ action: 'member_neighborhood_hub/update_life', error: '系统繁忙' })
  await editor.submit()
  expect([editor.isOpen.value, editor.form.title]).toEqual([true, '橘猫找到家了'])
  await editor.submit()
  expect([editor.isOpen.value, find(13).title]).toEqual([false, '橘猫找到家了'])
  // This list wasn't loaded again: the communityPost event carried the new title to it.
  expect(listBelow.find(13).title).toBe('橘猫找到家了')
  expect(await fetchPostDetail('lifePost', 13)).toMatchObject({ title: '橘猫找到家了', text })

  // The address still says edit=1, but that wish was used up by the first opening, so a reload
  // must not open the editor again.
  thin()
  await reload()
  expect(editor.isOpen.value).toBe(false)
})

test("the editor shows a place in the member's language, and leaves it as it was written", async () => {
  phone.setLocale('ko')
  const query = { mode: 'community', target_id: '13', target_type: 'life', edit: '1' }
  const { editor } = await open(query)
  await vi.waitFor(() => expect(editor.isOpen.value).toBe(true))
  expect(editor.form.place).toBe('연길 북대구')
  // Nothing was typed, so the place equals its localized form and the original spelling is sent,
  // not the Korean one.
  await editor.submit()
  expect(editor.isOpen.value).toBe(false)
  expect(await fetchPostDetail('lifePost', 13)).toMatchObject({ place: '延吉 北大区' })
})

test('a group that was left on its own page is gone when the list shows again', async () => {
  const { cover, ids } = await open({ mode: 'joinedCafes' })
  const [targetId = 0, ...others] = ids()
  cover()
  await leaveGroup({ targetType: 'cafe', targetId })
  // Joined groups change on other pages, so this list counts as stale whenever the page shows
  // again, without any note.
  cover(false)
  await vi.waitFor(() => expect(ids()).toEqual(others))
})

test('used things are asked for again only after an edit, and a failure keeps it', async () => {
  const { cover, cards } = await open()
  // Opening the page has already asked once, so the counts below start from 1.
  const asked = () =>
    phone.service.calls.filter(({ action }) => action.endsWith('/used_list')).length
  const back = async (times: number) => {
    cover()
    cover(false)
    await vi.waitFor(() => expect(asked()).toBe(times))
  }
  await back(1)
  leaveNote(notes.myContentChanged, 1)
  phone.service.next({ action: 'member_personal_store/used_list', error: '系统繁忙' })
  await back(2)
  await vi.waitFor(() => expect(phone.seen).toContain('toast 系统繁忙'))
  expect(cards.value.length).toBeGreaterThan(0)
  // The note was taken by the failed load, so coming back once more doesn't ask a third time.
  await back(2)
})
