import { computed, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { useTurns } from '~/common/loader'
import { failureText } from '~/common/records'
import {
  locateArea,
  rememberCurrentPlace,
  type ChosenArea,
  type LocatedArea,
} from '~/components/region/locateArea'
import type { NamedRegion } from '~/data/regions'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { needsDistrict, parcelArea, prefectureOf, searchAreas, type Area } from './areas'
import { text } from './useAddresses'
import type { Here } from './useHere'

export interface CitySheetOptions {
  isOpen: Ref<boolean>
  regions: () => readonly NamedRegion[]
  here: () => Here
  /** Then a city with districts isn't enough, and a choice stands until it is confirmed. */
  isForParcel: () => boolean
  choose: (area: ChosenArea, at?: LocatedArea['at']) => void
}

/** From the prefecture to a city and on to a district; or searched for, or where the phone is. */
export function useCitySheet({ isOpen, regions, here, isForParcel, choose }: CitySheetOptions) {
  const keyword = ref('')
  const listedId = ref<number>()
  const chosen = shallowRef<{ area: ChosenArea; at?: LocatedArea['at'] }>()
  const isLocating = ref(false)
  /** Since the sheet has opened. */
  const wasLocated = ref(false)
  const turns = useTurns()

  const prefecture = computed(() => prefectureOf(regions()))
  /** What the listed areas lie in; nothing before the first step. */
  const listed = computed(() =>
    [prefecture.value, ...prefecture.value.areas].find(({ cityId }) => cityId === listedId.value),
  )
  const rows = computed(() => {
    const areas = listed.value?.areas ?? [prefecture.value]
    if (isForParcel()) return areas
    const whole = listed.value ?? prefecture.value
    return [{ ...whole, areas: [], name: whole.cityId ? whole.name : text('allCities') }, ...areas]
  })

  /** A place that comes after a newer choice, or after the sheet has closed, is too late. */
  function stopLocating() {
    if (!isLocating.value) return
    turns.cancel()
    isLocating.value = false
    platform().feedback.hideLoading()
  }

  watch(isOpen, (opens) => {
    stopLocating()
    if (!opens) return
    keyword.value = ''
    listedId.value = undefined
    chosen.value = undefined
    wasLocated.value = false
  })

  function take(area: ChosenArea, at?: LocatedArea['at']) {
    if (!isForParcel()) return choose(area)
    // An earlier choice gives way, also while this one still needs its district.
    chosen.value = undefined
    if (needsDistrict(regions(), area)) listedId.value = area.cityId
    else chosen.value = { area, at }
  }

  /** Answers whether the phone is in the region, and still asked. */
  async function locate(): Promise<boolean> {
    if (isLocating.value) return false
    const isNewest = turns.next()
    isLocating.value = true
    try {
      const texts = { locating: text('locating'), failed: text('locationFetchFailed') }
      const place = await locateArea(regions(), texts)
      if (place.area) rememberCurrentPlace(place)
      if (!isNewest()) return false
      wasLocated.value = true
      const isInRegion = here().take(place)
      if (!isInRegion) toast(text('locationOutOfRange'))
      return isInRegion
    } catch (failure) {
      if (isNewest())
        toast(failureText(failure, 'errMsg', 'message') || text('locationFetchFailed'))
      return false
    } finally {
      if (isNewest()) isLocating.value = false
    }
  }

  async function takeHere() {
    if (!here().located && !(await locate())) return
    const { area, at } = here().located ?? {}
    if (area) take(area, at)
  }

  return reactive({
    keyword,
    found: computed(() => searchAreas(prefecture.value, keyword.value)),
    listed,
    rows,
    isLocating,
    place: computed(() => (isForParcel() && !wasLocated.value ? '' : here().label)),
    chosen: computed(() => chosen.value && parcelArea(regions(), chosen.value.area)),

    pick({ cityId, districtId, areas }: Area) {
      stopLocating()
      keyword.value = ''
      if (areas.length) listedId.value = cityId
      else take({ cityId, districtId })
    },
    back() {
      if (keyword.value) keyword.value = ''
      else listedId.value = listedId.value ? 0 : undefined
    },
    async locate() {
      if ((await locate()) && isForParcel()) await takeHere()
    },
    takeHere,
    confirm() {
      if (chosen.value) choose(chosen.value.area, chosen.value.at)
      else toast(text('chooseAddress'))
    },
  })
}
