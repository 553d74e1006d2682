import { matchAreaByCoordinate } from '~/data/regions'
import type { PlatformFailure } from '~/platform/http'
import type { DevicePosition, LocationService, PositionAddress } from '~/platform/location'
import { isKorean } from '~/texts/locale'

/** The browser asks for its own permission when the position is read. */
const GRANTED = 1

// Pages show the text of a failure as it comes; an empty one gives their own, in the right language.
const noPosition: PlatformFailure = { errMsg: '' }

const readPosition = () =>
  new Promise<DevicePosition>((resolve, reject) => {
    if (!('geolocation' in navigator)) return reject(noPosition)
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude }),
      () => reject(noPosition),
      { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 },
    )
  })

/** A browser knows no addresses. The backend knows its own region by heart, district by district. */
async function findAddress(at: DevicePosition): Promise<PositionAddress | undefined> {
  const area = await matchAreaByCoordinate(at.latitude, at.longitude).catch(() => null)
  if (!area) return undefined
  const nameOf = ({ nameZh, nameKo }: { nameZh: string; nameKo: string }) =>
    (isKorean() && nameKo) || nameZh
  const province = area.province ? nameOf(area.province) : ''
  return area.parent
    ? { province, city: nameOf(area.parent), district: nameOf(area) }
    : { province, city: nameOf(area) }
}

export const browserLocation: LocationService = {
  requestPermission: async () => GRANTED,
  async getPosition({ withAddress }) {
    const at = await readPosition()
    return withAddress ? { ...at, address: await findAddress(at) } : at
  },
}
