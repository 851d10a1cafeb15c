import type { PermissionGuideOptions } from '@/utils/permissionNew/guide'
import type { CoordinateType, LocationResult, PositionRequest } from '#phone/location'
import { checkLocationPermission } from '@/utils/permissionNew/checks'
import { requestPosition } from '#phone/location'

export type { LocationResult }

export interface LocationError {
  code: number
  message: string
}

interface LocationOptions extends Partial<PositionRequest> {
  /** The guide shown when the permission or the location service is off. */
  modalOptions?: PermissionGuideOptions
  useCache?: boolean
  /** The age in milliseconds from which a position is asked anew. */
  cacheTimeout?: number
}

const NOT_PERMITTED = 401

/** The first that matches the system's text holds. */
const knownFailures = [
  { words: /auth|denied|permission/i, code: NOT_PERMITTED, message: '定位权限未开启或被拒绝' },
  { words: /timeout/i, code: 408, message: '获取位置超时，请检查网络或GPS信号' },
  { words: /device|support|unavailable/i, code: 400, message: '当前设备不支持定位或服务未开启' },
  { words: /gps/i, code: 503, message: 'GPS信号弱，请移步至空旷地带' },
]

// By coordinate type: the same place lies hundreds of metres apart in the two.
const cache = new Map<CoordinateType, { data: LocationResult, timestamp: number }>()

function toLocationError(errMsg = ''): LocationError {
  const known = knownFailures.find(({ words }) => words.test(errMsg))
  return { code: known?.code ?? -1, message: known?.message ?? (errMsg || '定位失败') }
}

/** Where the phone is. Rejects with a `LocationError`, after offering the way to the settings when a permission is missing. */
export async function getCurrentLocation(options: LocationOptions = {}): Promise<LocationResult> {
  const { modalOptions, useCache = true, cacheTimeout = 600_000, type = 'wgs84', ...request } = options
  const cached = cache.get(type)
  if (useCache && cached && Date.now() - cached.timestamp < cacheTimeout)
    return cached.data

  try {
    const data = await requestPosition({ type, isHighAccuracy: true, highAccuracyExpireTime: 4000, timeout: 10_000, ...request }) ?? {}
    cache.set(type, { data, timestamp: Date.now() })
    return data
  }
  catch (failure) {
    console.error('定位失败:', failure)
    const error = toLocationError((failure as { errMsg?: string } | undefined)?.errMsg)
    if (error.code === NOT_PERMITTED)
      await checkLocationPermission(modalOptions).catch(() => {})
    throw error
  }
}
