import { failureText } from '~/common/records'
import { matchAreaByCoordinate, type AreaMatch } from '~/data/regions'
import { platform } from '~/platform/current'
import type { DevicePosition } from '~/platform/location'
import { buildLocationLabels, type PlaceLabels } from './regionNames'

export interface DevicePlace {
  at: DevicePosition
  /** What the phone calls the place: may be nothing. */
  labels: PlaceLabels
  /** What the backend calls it. */
  match: AreaMatch | null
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

/** Rejects as the phone does. A place that the backend can't match still has the phone's own name. */
export async function readDevicePlace(): Promise<DevicePlace> {
  const at = await readPosition()
  const labels = buildLocationLabels(at.address)
  const { latitude, longitude } = at
  const match = [latitude, longitude].every(Number.isFinite)
    ? await matchAreaByCoordinate(latitude, longitude, labels.full).catch(() => null)
    : null
  return { at, labels, match }
}
