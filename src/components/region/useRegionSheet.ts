/*
 * Runs the sheet in which a member picks a city, one of its districts, all places or the phone's
 * position. Opening it copies the region in force into a draft; picking and locating change only
 * that draft, and a confirm hands it to `choose` or `chooseAll`. Whether `listed` is set decides
 * which level the rows show and how a row's id is read. Locating is asynchronous, so it holds a
 * turn, and closing the sheet or leaving the page makes its late answer count for nothing.
 */
import { computed, ref, shallowRef, type ComputedRef } from 'vue'
import { useTurns } from '~/common/loader'
import { failureText } from '~/common/records'
import type { AreaMatch, NamedRegion } from '~/data/regions'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageUnload } from '~/platform/page'
import { isKorean } from '~/texts/locale'
import { t } from '~/texts/translate'
import { ensureLocationPermission, readDevicePlace } from './devicePlace'
import type { Coordinates } from './placeStore'
import {
  buildAreaLabels,
  findRegion,
  lastPart,
  regionLabels,
  type PlaceLabels,
  type Region,
} from './regionNames'

export interface RegionSheetOptions {
  regions: ComputedRef<readonly NamedRegion[]>
  /** What is in force, and whether any place is. */
  region: () => Region & { isPlace: boolean }
  text: (name: string) => string
  onOpen?: () => void
  choose: (place: PlaceLabels, at?: Coordinates) => void
  chooseAll: () => void
}

/** What the member has picked. Nothing of it is in force before they confirm. */
interface Picked extends Region {
  isAll?: boolean
  /** For a place that isn't just what the list calls it. */
  labels?: PlaceLabels
  at?: Coordinates
}

export interface RegionRow {
  /** 0 for all of them. */
  id: number
  name: string
  isPicked: boolean
  /** Its districts follow. */
  opens: boolean
}

/** First a city, then one of its districts; or where the phone is. */
export function useRegionSheet(options: RegionSheetOptions) {
  const { regions, text } = options
  const isOpen = ref(false)
  const picked = shallowRef<Picked>({})
  /** The city whose districts are listed. */
  const listed = shallowRef<NamedRegion>()
  const turns = useTurns()
  // Keeps a second request from starting and tells `stopLocating` whether there is a loading mask
  // to hide.
  let isLocating = false

  const rows = computed<RegionRow[]>(() => {
    const { city, district, isAll } = picked.value
    const all = { id: 0, name: t('common.all'), opens: false }
    if (listed.value) {
      const { id, districts } = listed.value
      return [
        { ...all, isPicked: city?.id === id && !district },
        ...districts.map(({ id, name }) => ({
          id,
          name,
          isPicked: id === district?.id,
          opens: false,
        })),
      ]
    }
    return [
      { ...all, isPicked: isAll === true },
      ...regions.value.map(({ id, name, districts }) => ({
        id,
        name,
        isPicked: id === city?.id,
        opens: districts.length > 0,
      })),
    ]
  })

  function openSheet() {
    options.onOpen?.()
    const { city, district, isPlace } = options.region()
    // A place that matches no listed city still counts as one: no row is marked then, not even the
    // one for all.
    picked.value = { city, district, isAll: !isPlace }
    listed.value = city?.districts.length ? city : undefined
    isOpen.value = true
  }

  function stopLocating() {
    // Every close comes through here. Without this check, closing would also hide a loading mask
    // that belongs to something else.
    if (!isLocating) return
    isLocating = false
    turns.cancel()
    platform().feedback.hideLoading()
  }

  function closeSheet() {
    stopLocating()
    isOpen.value = false
  }
  onPageUnload(closeSheet)

  function pickRow(id: number) {
    if (listed.value) {
      const city = listed.value
      // Row 0 matches no district, which leaves the whole city picked. Replacing the draft also
      // drops labels and coordinates of a position found earlier.
      picked.value = { city, district: city.districts.find((each) => each.id === id) }
      return
    }
    const city = regions.value.find((each) => each.id === id)
    picked.value = { city, isAll: !city }
    if (city?.districts.length) listed.value = city
  }

  function confirm() {
    const { city, district, isAll, labels, at } = picked.value
    // A city with districts is not taken straight from the list of cities: the first confirm opens
    // its districts, the second one chooses.
    if (city?.districts.length && !district && !listed.value) {
      listed.value = city
      return
    }
    closeSheet()
    // Labels go before the city, as a found place may have both. With none of the three, the sheet
    // just closes and the place in force stays.
    if (isAll) options.chooseAll()
    else if (labels) options.choose(labels, at)
    else if (city) options.choose(regionLabels(text('root'), city, district), at)
  }

  /** Another city than the one whose districts are listed shows among the cities. */
  function pickFound(place: Picked) {
    picked.value = place
    if (listed.value?.id !== place.city?.id) listed.value = undefined
  }

  /** The backend may match a district, but a position is only good for its city. */
  function pickMatch(match: AreaMatch, at: Coordinates): boolean {
    // Without an id nothing is found, so a match that has no parent is looked up by its own id
    // below.
    const cityOf = (id?: number) => regions.value.find((each) => each.id === id)
    const parent = cityOf(match.parent?.id)
    const city = parent ?? cityOf(match.id)
    if (!city) return false

    const [name, displayName] = isKorean()
      ? [match.nameKo || match.nameZh, match.displayNameKo || match.displayNameZh]
      : [match.nameZh || match.nameKo, match.displayNameZh || match.displayNameKo]
    // A match with a known parent is a district: only the parent city is picked, and confirming
    // names it from the list. A match that is itself a city keeps the name that the backend gave
    // it.
    const labels = parent ? undefined : { full: displayName || name, short: lastPart(name) }
    pickFound({ city, labels, at })
    return true
  }

  async function locate() {
    if (isLocating) return
    isLocating = true
    const isNewest = turns.next()
    try {
      if (!(await ensureLocationPermission())) return toast(text('fetchFail'))
      if (!isNewest()) return
      platform().feedback.showLoading(text('locating'))
      const { at, labels, match, failure } = await readDevicePlace()
      // The sheet may have closed during the wait, so the turn is checked again before the draft
      // changes.
      if (!isNewest() || (match && pickMatch(match, at))) return
      const area = buildAreaLabels(at.address)
      if (!area.full) return toast(failureText(failure, 'message') || text('fetchFail'))
      // The region is searched in the labels of the reading, but the place is kept under its area
      // labels, without street and house.
      pickFound({ ...findRegion(labels.full, regions.value), labels: area, at })
    } catch (failure) {
      if (isNewest()) toast(failureText(failure, 'errMsg', 'message') || text('fetchFail'))
    } finally {
      // An outdated call must not end the loading of a newer one; `closeSheet` has already cleaned
      // up after it.
      if (isNewest()) stopLocating()
    }
  }

  return {
    isOpen,
    listed,
    rows,
    /** What the phone or the backend called the place where the member is. */
    foundPlace: computed(
      () => picked.value.at && (picked.value.labels?.full ?? picked.value.city?.name),
    ),
    openSheet,
    closeSheet,
    toggle: () => (isOpen.value ? closeSheet() : openSheet()),
    pickRow,
    back: () => (listed.value = undefined),
    confirm,
    locate,
  }
}
