/*
 * Keeps a list of meeting places for trades, which can be chosen, added, corrected or deleted.
 * Rows are merged from the backend's list and the phone's own, and a change goes to the backend
 * first and then to the phone. A place that is chosen or added is left as a note and sent as an
 * event for a form elsewhere. That note has to follow later edits and deletions, so both check
 * whether it holds their place.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { holdTapsWhenGone } from '~/common/goneRows'
import { useLatest, useTurns } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { asRecord } from '~/common/records'
import { areaText, findArea } from '~/components/form/area'
import {
  areaNamedIn,
  knownPlace,
  locateArea,
  rememberCurrentPlace,
  type ChosenArea,
} from '~/components/region/locateArea'
import { useRegions } from '~/components/region/useRegions'
import { events, notes } from '~/config/signals'
import {
  deleteTradeAddress,
  fetchTradeAddresses,
  joinPlace,
  mergePlaces,
  normalizeLocationRecord,
  saveTradeAddress,
  type LocationRecord,
} from '~/data/places'
import {
  pushRecentLocation,
  readRecentLocations,
  removeRecentLocation,
  TRADE_PLACES,
} from '~/data/recentPlaces'
import { emitEvent } from '~/platform/bus'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { leaveNote, readNote, takeNote } from '~/platform/store'
import { t } from '~/texts/translate'

const text = (name: string) => t(`tradeAddress.${name}`)

/**
 * Coordinates for a place that is known by its label only.
 */
const nowhere = { latitude: 0, longitude: 0 }

/** A guest who fills in a form has places on this phone. */
const anybody = { forGuests: true }

/** Where a member likes to meet for a trade: those of the backend, and those of this phone. */
export function useTradePlaces() {
  const page = usePage()
  // A login leads back here, whether the page is for choosing or not.
  const action = useMemberAction('')
  const regions = useRegions()
  const isChoosing = ref(false)
  const local = shallowRef<LocationRecord[]>([])
  // A guest has no places at the backend, so this gives an empty list without a request and ends
  // as done.
  const { data, state, load } = useLatest(async () =>
    hasMemberSession() ? fetchTradeAddresses() : [],
  )
  const rows = computed(() => mergePlaces(local.value, data.value ?? []))
  holdTapsWhenGone(() => rows.value.map(({ place }) => place.id))

  const chosenArea = shallowRef<ChosenArea>()
  // Until something is picked, this is the first district of the first city. Being computed, it
  // follows when the regions change, and it is 0 and 0 while there are none.
  const area = computed<ChosenArea>(() => {
    const [city] = regions.value
    return chosenArea.value ?? { cityId: city?.id ?? 0, districtId: city?.districts[0]?.id ?? 0 }
  })
  const detail = ref('')
  const turns = useTurns(page)
  /** Where the phone is, once the new place is to be there. */
  const here = shallowRef<{ label: string; latitude: number; longitude: number }>()
  const edited = shallowRef<LocationRecord>()
  const editedDetail = ref('')

  function readLocal() {
    local.value = readRecentLocations(TRADE_PLACES)
  }

  onPageLoad(({ mode }) => {
    isChoosing.value = mode === 'select'
    void load()
  })
  onPageShow(() => {
    readLocal()
    // The login may have been missing.
    if (state.value === 'error') void load()
  })

  /** The form below hears of it at once, or finds it when it comes to look. */
  async function handOver(place: LocationRecord, said: string) {
    // The note is left before the event and before the page goes, so a form that only looks on its
    // return finds it.
    leaveNote(notes.tradePlaceChosen, place)
    emitEvent(events.tradePlaceChosen, place)
    toast(text(said))
    // Outside choosing the page stays open, and the note waits for the next new post.
    if (isChoosing.value) await page.leave()
  }

  /** Whether the next new post is to begin with this place. */
  const isWaiting = ({ id }: LocationRecord) =>
    String(asRecord(readNote(notes.tradePlaceChosen)).id) === String(id)

  // `newPlace` gives its ids this prefix. Such places are unknown to the backend, so edits and
  // deletions must not be sent there.
  const isLocal = ({ id }: LocationRecord) => String(id).startsWith('local_')

  // Clears every trace on the phone: the stored copy, the note if it holds this place, and then
  // the rows through a new read.
  function forget(place: LocationRecord) {
    removeRecentLocation(TRADE_PLACES, place.id)
    if (isWaiting(place)) takeNote(notes.tradePlaceChosen)
    readLocal()
  }

  /** What the backend no longer has goes from this phone, too. */
  async function renew(place: LocationRecord) {
    const stored = await load()
    // Without a loaded list nothing is dropped, since a failed load says nothing about the place.
    // Ids are compared as strings because they may be numbers or texts.
    if (stored && !stored.some(({ id }) => String(id) === String(place.id))) forget(place)
  }

  function newPlace(): LocationRecord | undefined {
    // A found position goes before the picked area. The area 延吉 北大区 and the street 早市 东门 give the
    // address 延吉 北大区 早市 东门, and without a street the area alone will do.
    const { city, district } = findArea(regions.value, area.value)
    const areaInfo = here.value?.label || areaText({ city, district })
    const street = detail.value.trim()
    const address = [areaInfo, street].filter(Boolean).join(' ')
    if (!address) return undefined
    return normalizeLocationRecord({
      id: `local_${Date.now()}`,
      address,
      fullLabel: address,
      shortLabel: areaInfo || address,
      areaInfo,
      detailAddress: street,
      areaId: district?.id ?? city?.id,
      cityId: city?.id,
      province: text('riverudProvince'),
      city: city?.name,
      area: district?.name ?? city?.name,
      latitude: here.value?.latitude,
      longitude: here.value?.longitude,
    })
  }

  async function locate() {
    const texts = { locating: text('locating'), failed: text('locationFailed') }
    // Each search takes a new turn. Once a later search or a picked area has ended that turn,
    // `take` changes nothing.
    const isWanted = turns.next()
    function take(label: string, found?: ChosenArea, { latitude, longitude } = nowhere) {
      if (!label || !isWanted()) return
      // A label without a known area still counts, and the area chosen before is kept.
      if (found) chosenArea.value = found
      here.value = { label, latitude, longitude }
    }
    try {
      const located = await locateArea(regions.value, texts)
      // This lands in the catch below, so a position without a name is treated like no position at
      // all.
      if (!located.labels.full) throw new Error(texts.failed)
      // The app remembers the position even if the form no longer wants it.
      rememberCurrentPlace(located)
      take(located.labels.full, located.area, located.at)
    } catch (failure) {
      // The place the app knew before fills the form instead. The failure is still thrown on, so
      // the member hears that locating didn't work.
      const known = knownPlace()
      take(known, areaNamedIn(known, regions.value))
      throw failure
    }
  }

  return reactive({
    isChoosing,
    rows,
    state,
    /** Only a member's places can fail to load. */
    retry: () => ensureLoggedIn() && void load(),
    regions,
    area: computed({
      get: () => area.value,
      set(chosen) {
        // A position that is still looked for comes too late.
        turns.cancel()
        // `newPlace` prefers the label of `here`, so it has to be cleared or the address would
        // ignore the picked area.
        here.value = undefined
        chosenArea.value = chosen
      },
    }),
    detail,
    here,
    edited,
    editedDetail,
    isBusy: action.isBusy,

    // Shares the key "leave" with `add`, so two quick taps, or a tap during an add, hand over one
    // place only.
    select: (place: LocationRecord) =>
      isChoosing.value && action.run('leave', () => handOver(place, 'selected'), anybody),

    /** The new place stays on this phone. */
    add: () =>
      action.run(
        'leave',
        async () => {
          // With neither area nor street there is nothing to save, and the form stays as it is.
          const place = newPlace()
          if (!place) return toast(text('required'))
          pushRecentLocation(TRADE_PLACES, place)
          readLocal()
          detail.value = ''
          await handOver(place, 'saveSuccess')
        },
        anybody,
      ),

    useCurrent: () => action.run('locate', locate, { ...anybody, failed: text('locationFailed') }),

    openEdit(place: LocationRecord) {
      // `saveEdit` later compares this very object, not its id, to see whether the same place is
      // still open.
      edited.value = place
      editedDetail.value = place.detailAddress
    },
    saveEdit() {
      const place = edited.value
      if (!place) return undefined
      return action.run(
        'edit',
        async () => {
          const detailAddress = editedDetail.value.trim()
          const address = joinPlace(place.areaInfo, detailAddress)
          // A copy is changed and the row keeps its old values, so a failed save leaves the list
          // as it was.
          const changed = { ...place, detailAddress, address, fullLabel: address }
          if (!isLocal(place)) {
            // The backend comes first: if it refuses, the phone's copy and the note below are not
            // touched.
            const saved = await saveTradeAddress(changed)
            // A saved place that is in the list takes the place of its old row. If the reply
            // brings none, or one with an unlisted id, the whole list is loaded.
            if (data.value?.some(({ id }) => id === saved?.id)) {
              data.value = data.value.map((each) => (saved?.id === each.id ? saved : each))
            } else await load()
          }
          // Places of the backend get a copy on the phone here too, which is why `forget` is
          // needed for them as well.
          pushRecentLocation(TRADE_PLACES, changed)
          // The next new post would otherwise begin with the address from before the correction.
          if (isWaiting(changed)) leaveNote(notes.tradePlaceChosen, changed)
          readLocal()
          // Another one may have been opened meanwhile.
          if (edited.value === place) edited.value = undefined
        },
        { ...anybody, failed: text('saveFailed'), renew: () => renew(place) },
      )
    },
    // The id is part of the key, so a second tap on one place is held back while another place can
    // be deleted meanwhile.
    remove: (place: LocationRecord) =>
      action.run(
        `remove ${place.id}`,
        async () => {
          if (!isLocal(place)) {
            // A refusal throws here, so `forget` is not reached and the place stays on the phone.
            await deleteTradeAddress(place.id)
            data.value = data.value?.filter(({ id }) => id !== place.id)
          }
          forget(place)
        },
        { ...anybody, failed: text('deleteFailed'), renew: () => renew(place) },
      ),
  })
}
