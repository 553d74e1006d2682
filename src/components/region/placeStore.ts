import { readStored, removeStored, writeStored } from '~/platform/store'
import { asRecord, fields, firstSet, textOf, toFiniteNumber } from '~/data/values'
import { isGenericCurrentLocationLabel, type PlaceLabels } from './regionNames'

export interface Coordinates {
  latitude: number
  longitude: number
}

export interface StoredPlace extends PlaceLabels {
  /** The member wants no place in particular. */
  isAll: boolean
  /** The phone found it: the district beneath is a guess. */
  isLocated: boolean
}

export const noPlace: StoredPlace = { full: '', short: '', isAll: false, isLocated: false }

const toMillionths = (value: unknown): number => Math.round(toFiniteNumber(value) * 1e6) / 1e6

/** The place that a feed is narrowed to, as the phone keeps it. */
export function createPlaceStore(prefix: string) {
  const LABEL = `${prefix}_LABEL`
  const SHORT_LABEL = `${prefix}_SHORT_LABEL`
  const ALL_SELECTED = `${prefix}_ALL_SELECTED`
  const COORDS = `${prefix}_COORDS`
  const LATITUDE = `${prefix}_LATITUDE`
  const LONGITUDE = `${prefix}_LONGITUDE`
  const coordinates = [COORDS, LATITUDE, LONGITUDE]

  /** Labels that name no place are a leftover of a phone that couldn't tell where it was. */
  function readLabel(key: string): string {
    const label = textOf(readStored(key))
    if (label && isGenericCurrentLocationLabel(label)) removeStored(key)
    return isGenericCurrentLocationLabel(label) ? '' : label
  }

  function isLocated(): boolean {
    const pair = asRecord(readStored(COORDS))
    const latitude = firstSet(...fields(pair, 'latitude', 'lat'), readStored(LATITUDE))
    const longitude = firstSet(...fields(pair, 'longitude', 'lng'), readStored(LONGITUDE))
    return toMillionths(latitude) !== 0 && toMillionths(longitude) !== 0
  }

  return {
    read(): StoredPlace {
      const short = readLabel(SHORT_LABEL)
      const full = readLabel(LABEL) || short
      return {
        full,
        short: short || full,
        isAll: readStored(ALL_SELECTED) === true,
        isLocated: isLocated(),
      }
    },

    /** Coordinates belong to their place: a place without any removes those of the one before. */
    save({ full, short }: PlaceLabels, at?: Coordinates) {
      writeStored(LABEL, full)
      writeStored(SHORT_LABEL, short || full)
      removeStored(ALL_SELECTED)
      const latitude = toMillionths(at?.latitude)
      const longitude = toMillionths(at?.longitude)
      if (!latitude || !longitude) return removeStored(...coordinates)
      writeStored(COORDS, { latitude, longitude })
      writeStored(LATITUDE, latitude)
      writeStored(LONGITUDE, longitude)
    },

    saveAll() {
      removeStored(LABEL, SHORT_LABEL, ...coordinates)
      writeStored(ALL_SELECTED, true)
    },

    clear: () => removeStored(LABEL, SHORT_LABEL, ALL_SELECTED, ...coordinates),
  }
}
