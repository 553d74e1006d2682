import { computed, reactive, ref, shallowRef } from 'vue'
import { findArea } from '~/components/form/area'
import { knownPlace, type LocatedArea } from '~/components/region/locateArea'
import { findRegion } from '~/components/region/regionNames'
import { namesRegion } from '~/data/knownRegions'
import type { NamedRegion } from '~/data/regions'
import { onPageShow } from '~/platform/page'

/** Where the member is: what the app remembers of it, until the phone is asked anew. */
export function useHere(regions: () => readonly NamedRegion[]) {
  const label = ref('')
  const located = shallowRef<Required<LocatedArea>>()

  onPageShow(() => {
    const known = knownPlace()
    label.value = namesRegion(known) ? known : ''
    located.value = undefined
  })

  return reactive({
    label,
    /** Nothing while the place is only remembered. */
    located,
    city: computed(() =>
      located.value
        ? findArea(regions(), located.value.area).city
        : findRegion(label.value, regions()).city,
    ),
    /** Answers whether the place lies in the region. */
    take({ area, ...place }: LocatedArea): boolean {
      located.value = area && { ...place, area }
      label.value = area ? place.labels.full : ''
      return Boolean(area)
    },
  })
}

export type Here = ReturnType<typeof useHere>
