import { RECENT_PLACES } from '~/common/lastMember'
import { ownList } from './ownStore'
import { normalizeLocationRecord, type LocationRecord } from './places'
import { isRecord, textOf } from './values'

/** Places that the home feed was narrowed to, and addresses where members met to trade. */
export const [HOME_PLACES, TRADE_PLACES] = RECENT_PLACES

const MOST_PLACES = 12

/** A place's name without the blanks and marks between its parts. */
const plainPlaceName = (text: string): string => text.replace(/[\s>＞/|,，、\-－]/g, '')

/** "延吉市" and "延边自治州 延吉市" name the same place, "延吉市 河南街道" another one. */
export function isSamePlaceName(first: string, second: string): boolean {
  const [short = '', long = ''] = [first, second]
    .map(plainPlaceName)
    .sort((a, b) => a.length - b.length)
  return short !== '' && (short === long || (short.length >= 2 && long.endsWith(short)))
}

function namesOf(place: LocationRecord): string[] {
  const { province, city, area, township, detailAddress } = place
  const parts = [province, city, area, township, detailAddress]
  return [parts.join(''), place.fullLabel, place.address, place.areaInfo, place.shortLabel]
}

const isNamedLike = (first: LocationRecord, second: LocationRecord): boolean =>
  namesOf(first).some((name) => namesOf(second).some((other) => isSamePlaceName(name, other)))

const signatureOf = (place: LocationRecord): string =>
  [place.areaInfo, place.detailAddress, place.fullLabel, place.address, place.areaId, place.cityId]
    .filter(Boolean)
    .join('|')

const isSame = (key: string, first: LocationRecord, second: LocationRecord): boolean =>
  String(first.id) === String(second.id) ||
  signatureOf(first) === signatureOf(second) ||
  (key === HOME_PLACES && isNamedLike(first, second))

const isNamed = ({ fullLabel, address, areaInfo }: LocationRecord): boolean =>
  Boolean(fullLabel || address || areaInfo)

/** They belong to the member who was there. */
const stored = (key: string) => ownList(key, { fromGuest: true })

/** Each place once. */
const newest = (key: string, places: readonly LocationRecord[], max = MOST_PLACES) =>
  places
    .filter((place, at) => !places.slice(0, at).some((newer) => isSame(key, newer, place)))
    .slice(0, max)

/** The newest first. */
export const readRecentLocations = (key: string): LocationRecord[] =>
  newest(key, stored(key).read().map(normalizeLocationRecord).filter(isNamed))

/** Puts a place in front of the list; what was the same place before goes. */
export function pushRecentLocation(
  key: string,
  record: unknown,
  max = MOST_PLACES,
): LocationRecord[] {
  const places = readRecentLocations(key)
  const place = { ...normalizeLocationRecord(record), updatedAt: Date.now() }
  if (!isNamed(place)) return places

  const list = newest(key, [place, ...places], max)
  stored(key).write(list)
  return list
}

/** Takes a place away, given as a record or by its id. */
export function removeRecentLocation(key: string, target: unknown): LocationRecord[] {
  const place = isRecord(target) ? normalizeLocationRecord(target) : undefined
  const id = place ? String(place.id) : textOf(target).trim()
  const list = readRecentLocations(key).filter(
    (other) =>
      String(other.id) !== id && !(place && key === HOME_PLACES && isNamedLike(other, place)),
  )
  stored(key).write(list)
  return list
}
