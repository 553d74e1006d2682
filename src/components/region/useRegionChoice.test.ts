/*
 * Drives the region choice of a feed from end to end: picking in the sheet, storing, recent
 * places, languages and the position of the phone. Each test gets a fresh test platform, opens one
 * or more pages on it and reads the outcome from the region's state, the stored keys and the count
 * of reloads. Pages opened within one test share that platform, so a second `openFeed` shows what
 * outlives the first. The second group replaces the phone's position source with prepared answers
 * and also checks the order of toasts and loading masks.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { events } from '~/config/signals'
import { HOME_PLACES, pushRecentLocation } from '~/data/recentPlaces'
import type { DevicePosition } from '~/platform/location'
import { applyI18nLocale } from '~/texts/locale'
import { i18n } from '~/texts/translate'
import { useRegionChoice, type RegionChoiceOptions } from './useRegionChoice'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  applyI18nLocale(i18n, 'zh-Hans')
})

/** Opens a page with a feed; `reloads` counts how often that feed loads anew. */
function openFeed(options: Partial<RegionChoiceOptions> = {}) {
  const reloads = vi.fn()
  const { page, state } = openTestPage(() =>
    useRegionChoice({
      storage: 'HOME_FEED_LOCATION',
      event: events.homePlace,
      texts: 'homeUI',
      recentPlaces: HOME_PLACES,
      onChange: reloads,
      ...options,
    }),
  )
  // Rows are picked by the name on the screen, so the names must fit the locale and the level that
  // is open. A name that isn't listed throws instead of letting the test go on without a pick.
  const pick = (name: string) => {
    const row = state.rows.find((each) => each.name === name)
    if (!row) throw new Error(`No row ${name}`)
    state.pickRow(row.id)
  }
  const picked = () => state.rows.filter(({ isPicked }) => isPicked).map(({ name }) => name)
  return { page, region: state, reloads, pick, picked }
}

const storedPlace = () => phone.stored.keys().filter((key) => key.startsWith('HOME_FEED_'))

describe('the region of a feed', () => {
  it('narrows to a district, once for each choice, and outlives the page', () => {
    applyI18nLocale(i18n, 'ko')
    const { region, reloads, pick, picked } = openFeed()
    expect([region.label, region.queryText()]).toEqual(['지역 선택', ''])

    region.openSheet()
    expect(picked()).toEqual(['전체'])
    pick('연길')
    // The list has moved on to the districts of 연길, and its first row has the same name as the one
    // for all places. It is marked because a city is picked without a district.
    expect(picked()).toEqual(['전체'])
    pick('북대구')
    expect(reloads).not.toHaveBeenCalled()
    region.confirm()

    expect(region.isOpen).toBe(false)
    expect([region.label, region.subText]).toEqual(['북대구', '연길 북대구'])
    expect(region.queryText()).toBe('北大区')
    expect(reloads).toHaveBeenCalledOnce()

    // Both pages read the same stored district; `narrowTo` changes only how much of it goes into a
    // request.
    expect(openFeed({ narrowTo: 'city' }).region.queryText()).toBe('延吉')
    const next = openFeed()
    expect(next.region.queryText()).toBe('北大区')
    next.region.openSheet()
    expect(next.picked()).toEqual(['북대구'])
    // The listener is set up after the stored place has been read, so a place that is already in
    // force doesn't load the feed a second time.
    expect(next.reloads).not.toHaveBeenCalled()
  })

  // 珲春 gets the name of the region in front of it, while 其他地区 stands alone, as it names no single
  // city.
  it.each([
    ['珲春', '延边自治州 珲春', '珲春'],
    ['其他地区', '其他地区', '其他地区'],
  ])('takes %s, which has no districts, as %s', (name, full, short) => {
    const { region, pick } = openFeed()
    region.openSheet()
    pick(name)
    region.confirm()
    expect([region.subText, region.label, region.queryText()]).toEqual([full, short, name])
  })

  it('keeps nothing but the mark when all places are chosen', () => {
    const { region, reloads, pick } = openFeed()
    region.openSheet()
    pick('珲春')
    region.confirm()
    region.openSheet()
    pick('全部')
    region.confirm()
    expect([region.label, region.queryText()]).toEqual(['全部', ''])
    // `saveAll` removes both labels and the coordinates before it sets the mark. Had a label
    // stayed, the next page would show that place, since a short label wins over the mark.
    expect(storedPlace()).toEqual(['HOME_FEED_LOCATION_ALL_SELECTED'])
    expect(reloads).toHaveBeenCalledTimes(2)
    // The places chosen before don't come back by themselves.
    expect(openFeed().region.label).toBe('全部')
  })

  it('is called by the name that it has on the screen, whatever language it was chosen in', () => {
    const { region, pick } = openFeed()
    region.openSheet()
    pick('延吉')
    pick('北大区')
    region.confirm()

    applyI18nLocale(i18n, 'ko')
    const korean = openFeed().region
    const recent = () => korean.recent.map(({ fullLabel }) => fullLabel)
    expect([korean.label, korean.queryText(), recent()]).toEqual([
      '북대구',
      '北大区',
      ['연길 북대구'],
    ])
    korean.openSheet()
    korean.pickRow(101)
    korean.confirm()
    // The sheet saves the Korean name this time, while the list holds the Chinese one. The stored
    // names are compared as localized for the screen, so the old record is removed and the place
    // appears once, not twice.
    expect(recent()).toEqual(['연길 북대구'])
  })

  it('forgets a stored label that names no place', () => {
    phone.platform.store.set('HOME_FEED_LOCATION_LABEL', '当前位置')
    expect(openFeed().region.label).toBe('地区选择')
    expect(storedPlace()).toEqual([])
  })

  it('goes back to the place before when the chosen one is deleted, at the next show', () => {
    pushRecentLocation(HOME_PLACES, { fullLabel: '延边自治州 图们', shortLabel: '图们' })
    pushRecentLocation(HOME_PLACES, { fullLabel: '延吉 北大区', shortLabel: '北大区' })
    const { page, region, reloads } = openFeed()
    expect(region.queryText()).toBe('北大区')
    expect(reloads).not.toHaveBeenCalled()

    const [newest] = region.recent
    // Deleting the place in force clears the store but sends no event, hence no reload yet.
    if (newest) region.deleteRecent(newest)
    expect([region.label, reloads.mock.calls.length]).toEqual(['地区选择', 0])
    page.run('show')
    // The first show finds no place and chooses 图们, the newest one left, which sends the event.
    // The second finds 图们 in force and leaves it, so the count stays at 1.
    page.run('show')
    expect([region.label, reloads.mock.calls.length]).toEqual(['图们', 1])
  })

  it('stops listening when its page closes', () => {
    const { page, reloads } = openFeed()
    page.run('unload')
    phone.platform.bus.emit('home-location-change', '延吉')
    expect(reloads).not.toHaveBeenCalled()
  })
})

describe('the place where the member is', () => {
  // The latitude has more than six decimals on purpose: 42.9221234567 must be stored as 42.922123.
  const beida = { latitude: 42.9221234567, longitude: 129.506 }
  const address = { province: '吉林省', city: '延边', district: '延吉市', street: '天池路' }
  // Answers are used up in order, one for each request; those with an `errMsg` are thrown. When
  // none is left, the request fails with an empty message. The returned array records the
  // coordinate type of each request.
  const stand = (...answers: (DevicePosition | { errMsg: string })[]) => {
    const asked: (string | undefined)[] = []
    phone.platform.location.getPosition = async ({ type }) => {
      asked.push(type)
      const next = answers.shift() ?? { errMsg: '' }
      if ('errMsg' in next) throw next
      return next
    }
    return asked
  }

  it('offers the city, whose districts a first confirm opens', async () => {
    stand(beida)
    const { page, region, reloads, picked } = openFeed()
    region.openSheet()
    await region.locate()
    expect(picked()).toEqual(['延吉'])
    // No district is picked and no list of them is open, so this confirm only opens the list. The
    // next one, with the row for the whole city marked, stores the place.
    region.confirm()
    expect(region.rows.map(({ name }) => name)).toContain('北大区')
    expect([picked(), reloads.mock.calls.length]).toEqual([['全部'], 0])
    region.confirm()
    expect([region.label, region.subText]).toEqual(['延吉', '延边自治州 延吉'])
    expect(phone.stored.get('HOME_FEED_LOCATION_COORDS')).toEqual({
      latitude: 42.922123,
      longitude: 129.506,
    })
    expect(reloads).toHaveBeenCalledOnce()

    // A recent place has no coordinates: those of the phone mustn't hide its district.
    pushRecentLocation(HOME_PLACES, { fullLabel: '延吉 北大区', shortLabel: '北大区' })
    // The record was pushed past the open page, which reads its recent places anew only when it is
    // shown.
    page.run('show')
    const [place] = region.recent
    if (place) region.chooseRecent(place)
    expect(region.queryText()).toBe('北大区')
  })

  it('shows among the cities when it lies in another one than the list', async () => {
    stand(beida)
    const { region, pick, picked } = openFeed()
    region.openSheet()
    pick('龙井')
    await region.locate()
    // The answer lies in 延吉 while the districts of 龙井 are listed. That list is closed, since no
    // row in it could show the pick.
    expect([region.listed, picked()]).toEqual([undefined, ['延吉']])
  })

  it('tells why the backend gave no answer', async () => {
    stand(beida)
    // The position comes without an address, so there is no name to fall back on and the backend's
    // message is shown rather than the general text.
    phone.service.next({ action: 'area/coordinate_match', error: '线路繁忙' })
    await openFeed().region.locate()
    expect(phone.seen).toContain('toast 线路繁忙')
  })

  it('has the name that the phone gives its area when the backend knows none', async () => {
    // The stored label leaves out street and house number. Its coordinates mark the place as
    // located, which limits the request to the city.
    stand({ latitude: 31.2, longitude: 121.5, address: { ...address, streetNum: '88号' } })
    const { region } = openFeed()
    region.openSheet()
    await region.locate()
    region.confirm()
    expect([region.label, region.subText]).toEqual(['延吉市', '吉林省 延边 延吉市'])
    // The street is near, not chosen.
    expect(region.queryText()).toBe('延吉')
  })

  it.each([
    ['has no name', [{ latitude: 31.2, longitude: 121.5 }], '无法获取位置信息', 1],
    ['is unknown', [{ errMsg: '' }], '无法获取位置信息', 1],
    ['is refused', [{ errMsg: 'getLocation:fail denied' }], 'getLocation:fail denied', 1],
    ['fails twice', [{ errMsg: 'fail not support gcj02' }, { errMsg: 'off' }], 'off', 2],
  ])('says so when it %s', async (_name, answers, text, attempts) => {
    const asked = stand(...answers)
    const { region, picked } = openFeed()
    region.openSheet()
    await region.locate()
    expect(phone.seen.filter((each) => each.startsWith('toast'))).toEqual([`toast ${text}`])
    expect(phone.seen).toContain('loading ends')
    // `attempts` is the number of position requests expected. Only the last row asks twice, the
    // second time without a coordinate type, and it is the second error that the member reads.
    expect(asked).toEqual(['wgs84', undefined].slice(0, attempts))
    expect(picked()).toEqual(['全部'])
  })

  it('is not asked for without permission', async () => {
    const asked = stand(beida)
    phone.platform.device.deviceInfo = () => ({ platform: 'Android' })
    phone.platform.location.requestPermission = async () => -1
    await openFeed().region.locate()
    // The toast comes first in the log because permission is settled before the loading mask is
    // shown, and the position is never asked for.
    expect([asked, phone.seen[0]]).toEqual([[], 'toast 无法获取位置信息'])
  })

  it('comes too late for a sheet that has closed', async () => {
    const { region, picked } = openFeed()
    phone.platform.location.getPosition = async () => {
      // Closing while the position is under way cancels that turn, so the sheet opened right after
      // must not receive its answer. The mask ends exactly once: closing hides it, and the
      // outdated call leaves it alone.
      region.closeSheet()
      region.openSheet()
      return beida
    }
    region.openSheet()
    await region.locate()
    expect(picked()).toEqual(['全部'])
    expect(phone.seen).toEqual(['loading 定位中', 'loading ends'])
  })
})
