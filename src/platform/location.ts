export interface PositionAddress {
  province?: string
  city?: string
  district?: string
  area?: string
  street?: string
  streetNum?: string
  poiName?: string
}

export interface DevicePosition {
  latitude: number
  longitude: number
  address?: PositionAddress
}

export interface LocationService {
  /** 1 means granted. */
  requestPermission(permission: string): Promise<number>
  /** Rejects with an `errMsg` that pages show as it stands; an empty one gives their own text. */
  getPosition(options: { type?: 'wgs84'; withAddress: boolean }): Promise<DevicePosition>
}
