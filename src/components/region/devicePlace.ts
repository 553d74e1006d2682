import { failureText } from '~/common/records'
import { matchAreaByCoordinate, type AreaMatch } from '~/data/regions'
import { platform } from '~/platform/current'
import type { DevicePosition } from '~/platform/location'
import { buildLocationLabels, type PlaceLabels } from './regionNames'

export interface DevicePlace {
  at: DevicePosition
  /** What the phone calls the place: may be nothing. */
  labels: PlaceLabels
  /** What the backend calls it; null where it knows no place. */
  match: AreaMatch | null
  /** Why the backend hasn't answered: then `match` says nothing. */
  failure?: unknown
}

const GRANTED = 1

function isAndroid(): boolean {
  try {
    return platform().device.deviceInfo().platform?.toLowerCase() === 'android'
  } catch {
    return false
  }
}

export async function ensureLocationPermission(): Promise<boolean> {
  if (!isAndroid()) return true
  for (const accuracy of ['FINE', 'COARSE']) {
    const permission = `android.permission.ACCESS_${accuracy}_LOCATION`
    const answer = await platform()
      .location.requestPermission(permission)
      .catch(() => 0)
    if (answer === GRANTED) return true
  }
  return false
}

/** Some phones know no coordinates but those of their own map. */
function refusesCoordinateType(failure: unknown): boolean {
  const text = failureText(failure, 'errMsg', 'message').toLowerCase()
  return (
    /coordstype|coordinate|appkey|not support gcj02/.test(text) ||
    (text.includes('not support') && !text.includes('location'))
  )
}

async function readPosition(): Promise<DevicePosition> {
  const { location } = platform()
  try {
    return await location.getPosition({ type: 'wgs84', withAddress: true })
  } catch (failure) {
    if (!refusesCoordinateType(failure)) throw failure
    return location.getPosition({ withAddress: true })
  }
}

/** Rejects as the phone does. Without the backend's match, a place still has the phone's own name. */
export async function readDevicePlace(): Promise<DevicePlace> {
  const at = await readPosition()
  const labels = buildLocationLabels(at.address)
  const { latitude, longitude } = at
  if (![latitude, longitude].every(Number.isFinite)) return { at, labels, match: null }
  try {
    return { at, labels, match: await matchAreaByCoordinate(latitude, longitude, labels.full) }
  } catch (failure) {
    return { at, labels, match: null, failure }
  }
}
