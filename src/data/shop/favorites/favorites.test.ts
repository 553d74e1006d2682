/*
 * Checks how favourites are changed, recognised in replies and errors, sorted into kinds and kept
 * on the phone. Each test gets a new test platform in `phone`, whose service can be given the next
 * answer for an action. Tests that need a member log in first, and the answers they queue must be
 * in place before the call that is to meet them. Tables of cases cover the functions that need no
 * backend.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { clearAllSessions, ensureApiKey } from '~/common/memberSession'
import {
  addGoodsFavorite,
  checkGoodsFavorites,
  favoriteStateFromError,
  parseFavoriteIds,
  removeGoodsFavorite,
} from './changes'
import { isUsedFavorite, usedSubtypeOf } from './kinds'
import { listFavoriteSnapshots } from './snapshots'
import {
  applyLocalFavoriteFlags,
  markGoodsFavorites,
  resolveGoodsFavorite,
  setGoodsFavoriteState,
} from './states'

/**
 * Replaced before each test, so that stored snapshots and queued answers don't leak from one into
 * the next.
 */
let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Clears the earlier session first, which lets a test change members midway. Snapshots stay stored
 * through this, as the test of two members relies on.
 */
const login = async (username: string) => {
  clearAllSessions()
  await phone.login(username)
  await ensureApiKey()
}

/** A favourite of 하늘 in the sample world, and one that isn't. */
const [FAVORITE, OTHER] = [1001, 1003]

describe('a change', () => {
  beforeEach(() => login('haneul'))

  it('reaches the backend', async () => {
    await addGoodsFavorite(OTHER)
    await removeGoodsFavorite(FAVORITE)
    // The ids are a number, a text and a zero on purpose: the check turns texts into numbers and
    // leaves out the zero before it asks.
    expect(await checkGoodsFavorites([FAVORITE, String(OTHER), 0])).toEqual([OTHER])
  })

  const unreadable = { action: 'member_favorites/favorites_add', text: '<b>Warning</b>' }
  const failingCheck = { action: 'member_favorites/favorites_check', error: '系统繁忙' }

  it('with an unreadable answer counts unless the backend says otherwise', async () => {
    // This item is a favourite already, so the check that follows the unreadable answer confirms
    // the wanted state.
    phone.service.next(unreadable)
    expect((await addGoodsFavorite(FAVORITE)).data).toMatchObject({ confirmed: true })

    // With the check failing as well, nothing contradicts the change, and it is assumed to have
    // worked.
    phone.service.next(unreadable)
    phone.service.next(failingCheck)
    expect((await addGoodsFavorite(OTHER)).data).toMatchObject({ optimistic: true })

    // Now the check does answer, and the item isn't a favourite, so the change is rejected with an
    // empty message.
    phone.service.next(unreadable)
    await expect(addGoodsFavorite(OTHER)).rejects.toMatchObject({ message: '' })
  })

  it('that was refused counts when the backend has the wanted state all the same', async () => {
    // Neither change has anything left to do. The check finds the wanted state, so the calls
    // resolve instead of rejecting.
    expect((await addGoodsFavorite(FAVORITE)).data).toMatchObject({ confirmed: true })
    expect((await removeGoodsFavorite(OTHER)).data).toMatchObject({ confirmed: true })
  })

  it('that the backend denies reveals no state, whatever its words', async () => {
    // These words normally mean that the item was no favourite. When the check shows that it still
    // is one, the failure is marked as refuted and its words are ignored. In the second round the
    // check fails too, so the words are all there is to go by and give false.
    const refusal = { action: 'member_favorites/favorites_del', error: '取消失败' }
    // Hands the error back as a value, so that its state can be read.
    const failure = () => removeGoodsFavorite(FAVORITE).catch((error: unknown) => error)
    phone.service.next(refusal)
    expect(favoriteStateFromError(await failure())).toBe(null)

    phone.service.next(refusal)
    phone.service.next(failingCheck)
    expect(favoriteStateFromError(await failure())).toBe(false)
  })
})

// The match ignores case and also looks into the payload's own error text. The parameter error
// gives null because these calls don't say that the item was to be removed.
it.each([
  [new Error('이미 찜한 상품입니다'), true],
  [{ message: 'Item Not Found' }, false],
  [{ message: '操作失败', payload: { code: 1, data: { error: '이미 찜한 상품입니다' } } }, true],
  ['request:fail timeout', null],
  [new Error('파라미터 오류'), null],
  [undefined, null],
])('reads %o as the state %o', (error, state) => {
  expect(favoriteStateFromError(error)).toBe(state)
})

// In a record an id counts when its value means yes or repeats the id: of 3, 4 and 5 the zero
// drops 4, while "5" under 5 stays.
it.each([
  [{ favorite_ids: [3, '4', 0] }, [3, 4]],
  [{ fav_ids: '3, 4,' }, [3, 4]],
  [{ favorite_map: { 3: 1, 4: 0, 5: '5' } }, [3, 5]],
  [{ list: [{ items_id: 3 }, { fav_id: '4' }] }, [3, 4]],
  [null, []],
])('finds the favourites in %o', (data, ids) => {
  expect(parseFavoriteIds(data)).toEqual(ids)
})

describe('the states on the phone', () => {
  const sofa = { id: OTHER, title: '沙发', price: '1,280.00', saleScene: 'personal_used' }

  it('belong to one member', async () => {
    await login('haneul')
    setGoodsFavoriteState(OTHER, true, sofa)
    await login('sora')
    expect(resolveGoodsFavorite(OTHER)).toBe(false)
    await login('haneul')
    expect(resolveGoodsFavorite(OTHER)).toBe(true)
  })

  it('move to the member with the next change, once they are stored there', async () => {
    // Nobody is logged in yet, so this entry isn't stored under a member's key.
    setGoodsFavoriteState(OTHER, true, sofa)
    await login('wangshifu')
    const { store } = phone.platform
    const { set } = store
    // A full store makes the write fail. The earlier entry must survive that, and the new item
    // isn't listed.
    store.set = () => {
      throw new Error('full')
    }
    setGoodsFavoriteState(5001, true, { title: '毛巾' })
    expect(listFavoriteSnapshots()).toMatchObject([{ id: OTHER, title: '沙发', price: 1280 }])

    store.set = set
    // The next change that can be written brings both entries to the member.
    setGoodsFavoriteState(5001, true, { title: '毛巾', contentType: 'mall' })
    expect(listFavoriteSnapshots()).toMatchObject([
      { id: OTHER, channel: 'used', favoriteSubtype: 'personal_used' },
      { id: 5001, channel: 'mall', favoriteSubtype: '' },
    ])
    const kept = () => phone.stored.keys().filter((key) => key.includes('FAVORITE'))
    // One key is left, so the entry from before the login was moved and not copied.
    expect(kept()).toEqual(['MALL_FAVORITE_SNAPSHOTS_member_105'])
    // Dropping the last entry removes the key itself instead of leaving an empty record behind.
    setGoodsFavoriteState(OTHER, false)
    setGoodsFavoriteState(5001, false)
    expect(kept()).toEqual([])
  })

  it('come before those of the backend, which come before those of the list', async () => {
    await login('haneul')
    // One row for each source: known to the backend, marked by the list alone, marked on the
    // phone, and without a usable id.
    const rows = [{ id: FAVORITE }, { id: 1007, liked: true }, { id: OTHER }, { id: 0 }]
    setGoodsFavoriteState(OTHER, true, sofa)
    const flags = async () => (await markGoodsFavorites(rows)).map(({ liked }) => liked)
    // 1007 loses the list's mark because the backend was asked and doesn't name it.
    expect(await flags()).toEqual([true, false, true, false])
    phone.service.next({ action: 'member_favorites/favorites_check', error: '系统繁忙' })
    // Without the backend's answer 1007 keeps the list's mark, and the row without an id stays
    // undecided.
    expect(await flags()).toEqual([false, true, true, undefined])
    expect(applyLocalFavoriteFlags([{ id: 0, liked: true }])).toEqual([{ id: 0, liked: true }])
  })
})

// A scope that is recognised outranks the sale scene, as the first case shows. "restaurant" is no
// scope, so there the sale scene inside `raw` decides. A record that says nothing is no used
// favourite, yet its subtype still falls back to "personal_used".
it.each([
  [{ contentType: 'goods', saleScene: 'used_car' }, false, 'used_car'],
  [{ raw: { favorite_scope: 'Flea' } }, true, 'personal_used'],
  [{ personal_trade_type: 'dining' }, true, 'pension'],
  [{ contentType: 'restaurant', raw: { personal_sale_scene: 'real_estate' } }, true, 'real_estate'],
  [{ favoriteSubtype: 'job', tradeType: 'used_car' }, true, 'lesson'],
  [{ id: 5001 }, false, 'personal_used'],
])('sorts %o', (record, isUsed, subtype) => {
  expect([isUsedFavorite(record), usedSubtypeOf(record)]).toEqual([isUsed, subtype])
})
