import { computed, reactive, shallowRef } from 'vue'
import type { LocationRecord } from '~/data/places'
import {
  isSamePlaceName,
  pushRecentLocation,
  readRecentLocations,
  removeRecentLocation,
} from '~/data/recentPlaces'
import { fallbackRegionTree } from '~/data/knownRegions'
import { loadRegionTree, localizeRegionTree, type RegionNode } from '~/data/regions'
import { emitEvent, listen, type Signal } from '~/platform/bus'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { getCurrentLocale } from '~/texts/locale'
import { t } from '~/texts/translate'
import { createPlaceStore, noPlace, type Coordinates } from './placeStore'
import {
  compactRegionLabel,
  findRegion,
  isGenericCurrentLocationLabel,
  localizeLabels,
  type PlaceLabels,
  type Region,
} from './regionNames'
import { useRegionSheet } from './useRegionSheet'

export interface RegionChoiceOptions {
  /** What the names of the stored place begin with. */
  storage: 'HOME_FEED_LOCATION' | 'COMMUNITY_FEED_LOCATION'
  /** Tells everybody of a new place. */
  event: Signal<string>
  /** The group of texts that hold `location`. */
  texts: 'homeUI' | 'communityUI'
  /** The list that keeps the places chosen before; without it the sheet offers none. */
  recentPlaces?: string
  /** How narrow the feed's requests are. */
  narrowTo?: 'district' | 'city'
  /** The sheet opens: whatever else lies open closes. */
  onOpen?: () => void
  /** Another place is in force: the feed loads anew, once. */
  onChange: () => void
}

/**
 * The place that a feed is narrowed to. Set it up before whatever asks for the feed's first page; the
 * sheet is `<RegionSheet :choice="region" />`.
 */
export function useRegionChoice(options: RegionChoiceOptions) {
  const { event, recentPlaces, narrowTo = 'district', onChange } = options
  const page = usePage()
  const store = createPlaceStore(options.storage)
  const storedPlace = shallowRef(noPlace)
  const storedRecent = shallowRef<LocationRecord[]>([])
  const tree = shallowRef<readonly RegionNode[]>(fallbackRegionTree)
  const regions = computed(() => localizeRegionTree(tree.value, getCurrentLocale()))
  const text = (name: string) => t(`${options.texts}.location.${name}`)

  const localize = (labels: PlaceLabels) => localizeLabels(labels, regions.value, text('root'))
  const place = computed(() => ({ ...storedPlace.value, ...localize(storedPlace.value) }))
  const recent = computed(() =>
    storedRecent.value.map((record): LocationRecord => {
      const { full, short } = localize({ full: record.fullLabel, short: record.shortLabel })
      return { ...record, fullLabel: full, shortLabel: short }
    }),
  )

  const region = computed<Region>(() => {
    const { full, short, isLocated } = storedPlace.value
    if (!full) return {}
    const { city, district } = findRegion(`${short} ${full}`, regions.value)
    return isLocated ? { city } : { city, district }
  })
  const label = computed(() => {
    if (place.value.short) return place.value.short
    return place.value.isAll ? t('common.all') : text('select')
  })

  function syncPlace() {
    storedPlace.value = store.read()
  }

  /** Everything that follows from a new place follows from its event. */
  function choose(labels: PlaceLabels, at?: Coordinates) {
    if (isGenericCurrentLocationLabel(labels.full)) return
    store.save(labels, at)
    if (recentPlaces) {
      const { latitude, longitude } = at ?? {}
      const record = { fullLabel: labels.full, shortLabel: labels.short, latitude, longitude }
      // The list may still know the same place by its name in the other language.
      for (const { id, fullLabel } of recent.value) {
        if (isSamePlaceName(fullLabel, labels.full)) removeRecentLocation(recentPlaces, id)
      }
      storedRecent.value = pushRecentLocation(recentPlaces, record)
    }
    emitEvent(event, labels.full)
  }

  function chooseAll() {
    store.saveAll()
    emitEvent(event, '')
  }

  const sheet = useRegionSheet({
    regions,
    region: () => ({ ...region.value, isPlace: place.value.full !== '' }),
    text,
    onOpen: options.onOpen,
    choose,
    chooseAll,
  })

  const chooseRecent = (record: LocationRecord) =>
    choose({ full: record.fullLabel, short: record.shortLabel }, record)

  /** Without a choice the feed goes back to the place before. */
  function readPlace() {
    if (recentPlaces) storedRecent.value = readRecentLocations(recentPlaces)
    syncPlace()
    const [newest] = recent.value
    if (newest && !place.value.full && !place.value.isAll) {
      chooseRecent(newest)
      syncPlace()
    }
  }

  function deleteRecent(record: LocationRecord) {
    if (!recentPlaces) return
    storedRecent.value = removeRecentLocation(recentPlaces, record)
    if (!isSamePlaceName(record.fullLabel, place.value.full)) return
    store.clear()
    syncPlace()
  }

  onPageLoad(() => {
    readPlace()
    // What was read just now is in force: it changes nothing.
    const stopListening = listen(event, () => {
      syncPlace()
      onChange()
    })
    page.on('unload', stopListening)
    void loadRegionTree().then((loaded) => {
      tree.value = loaded
    })
  })
  onPageShow(readPlace)

  return reactive({
    ...sheet,
    /** On the pill. */
    label,
    subText: computed(() => place.value.full || text('changeHint')),
    /** City and district that the place lies in, as far as they are known. */
    region,
    recent,
    text,

    /** The region of every request: a Chinese name, empty for all places. */
    queryText(): string {
      const { city, district } = region.value
      const area = (narrowTo === 'district' && district) || city
      return area ? area.nameZh || area.name : ''
    },
    /** The place on a card, in one word. */
    compactLabel: (place: string): string => compactRegionLabel(place, regions.value),

    chooseRecent(record: LocationRecord) {
      sheet.closeSheet()
      chooseRecent(record)
    },
    deleteRecent,
  })
}

export type RegionChoice = ReturnType<typeof useRegionChoice>
