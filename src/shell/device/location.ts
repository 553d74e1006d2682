import type { PlatformFailure } from '~/platform/http'
import type { DevicePosition, LocationService } from '~/platform/location'

/** The browser asks for its own permission when the position is read. */
const GRANTED = 1

// Pages show the text of a failure as it comes; an empty one gives their own, in the right language.
const noPosition: PlatformFailure = { errMsg: '' }

export const browserLocation: LocationService = {
  requestPermission: async () => GRANTED,
  getPosition: () =>
    new Promise<DevicePosition>((resolve, reject) => {
      if (!('geolocation' in navigator)) return reject(noPosition)
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude }),
        () => reject(noPosition),
        { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 },
      )
    }),
}
