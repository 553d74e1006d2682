import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { useLatest } from '~/common/loader'
import { hasMemberSession } from '~/common/memberSession'
import { chooseTradePlacePage } from '~/common/routes'
import { events, notes } from '~/config/signals'
import {
  fetchTradeAddresses,
  mergePlaces,
  normalizeLocationRecord,
  type ChosenPlace,
  type LocationRecord,
} from '~/data/places'
import { pushRecentLocation, readRecentLocations, TRADE_PLACES } from '~/data/recentPlaces'
import { platform } from '~/platform/current'
import { onEvent, onPageShow, useAfterRender, usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { knownPlace } from '../region/locateArea'

const tags = [
  ['tagCompany', /公司|企业|大厦|中心|办公室|酒店|餐厅/],
  ['tagSchool', /学校|大学|学院/],
] as const

/** Name of the text that says what kind of place it is; empty for none. */
export function resolveLocationSheetBadge({ address, areaInfo, isDefault }: LocationRecord) {
  const found = tags.find(([, words]) => words.test(`${address} ${areaInfo}`))
  return found?.[0] ?? (isDefault ? 'tagHome' : '')
}

/** What a new post says until a place is chosen. */
export const currentPlace = (): ChosenPlace => ({ text: knownPlace() })

const nameOf = ({ address, fullLabel, areaInfo }: LocationRecord) =>
  address || fullLabel || areaInfo

/** The member's places, here and on the backend, and the one that was chosen. */
export function usePlaceChoice(chosen: Ref<ChosenPlace>) {
  const page = usePage()
  const isOpen = ref(false)
  const { data, state, load } = useLatest(async () =>
    hasMemberSession() ? fetchTradeAddresses() : [],
  )
  // Read when the sheet opens: a place that is tapped moves to the front of them, and a second tap
  // would hit its neighbour.
  const tradeRecentLocations = shallowRef<LocationRecord[]>([])

  const locationSavedOptions = computed(() =>
    mergePlaces(tradeRecentLocations.value, data.value ?? []),
  )

  function openLocationPopup() {
    tradeRecentLocations.value = readRecentLocations(TRADE_PLACES)
    isOpen.value = true
    void load()
  }

  function choose(place: LocationRecord) {
    const text = nameOf(place)
    if (!text) return
    pushRecentLocation(TRADE_PLACES, place)
    chosen.value = { text, place }
  }

  const applySelectedAddressFromBook = (record: unknown) => choose(normalizeLocationRecord(record))

  function consumeStoredSelectedAddress() {
    const record = takeNote(notes.tradePlaceChosen)
    if (record) applySelectedAddressFromBook(record)
  }

  /** A place that was corrected since it was chosen brings its present text. */
  function follow(places: readonly LocationRecord[]) {
    const { place: own, text } = chosen.value
    const present = own && places.find(({ id }) => String(id) === String(own.id))
    if (present && nameOf(present) !== text) choose(present)
  }
  watch(data, (stored = []) => follow(mergePlaces([], stored).map(({ place }) => place)))

  // Another form may be open below: the place is for the one from which the list was opened.
  onEvent(events.tradePlaceChosen, (record) => {
    if (platform().router.pageStack().at(-2)?.id !== page.id) return
    takeNote(notes.tradePlaceChosen)
    applySelectedAddressFromBook(record)
  })
  useAfterRender()(consumeStoredSelectedAddress)
  onPageShow(() => {
    follow(readRecentLocations(TRADE_PLACES))
    // The page of all places lay above.
    if (state.value !== 'idle') void load()
  })

  return {
    isOpen,
    state,
    load,
    locationSavedOptions,
    openLocationPopup,
    selectAddress: choose,
    isAddressSelected: (place: LocationRecord): boolean => {
      const { text, place: own } = chosen.value
      return own ? String(own.id) === String(place.id) : text === place.address
    },
    goToTradeAddressBook() {
      isOpen.value = false
      void platform().router.openPage(chooseTradePlacePage)
    },
  }
}
