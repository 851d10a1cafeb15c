import { positionOnMap } from '@/utils/mapPosition'

export type CoordinateType = 'wgs84' | 'gcj02'

export interface PositionRequest {
  type: CoordinateType
  isHighAccuracy: boolean
  /** How long a high-accuracy fix is waited for, in milliseconds. */
  highAccuracyExpireTime: number
  timeout: number
}

export interface LocationResult {
  latitude: number
  longitude: number
  /** In metres. */
  accuracy?: number
  /** Some phones add it unasked, as a text or in parts. */
  address?: string | AddressParts
}

export type AddressParts = Partial<Record<'province' | 'city' | 'district' | 'street' | 'streetNum' | 'poiName', string>>

/** The system asks for the permission by itself. Rejects with its failure, whose `errMsg` says why. */
export function requestPosition(request: PositionRequest): Promise<LocationResult> {
  // #ifdef APP
  // The apps use the system's own positioning, which knows satellites' positions only and refuses to answer for a map.
  if (request.type === 'gcj02')
    return requestPosition({ ...request, type: 'wgs84' }).then(position => ({ ...position, ...positionOnMap(position) }))
  // #endif
  return new Promise((resolve, reject) => {
    uni.getLocation({ ...request, success: resolve, fail: reject })
  })
}
