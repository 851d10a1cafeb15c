import type { Place } from '@/domain/safety/geography'
import type { FoundPlace } from '@/domain/safety/places'
import { send } from '@/api/transport'
import { placeText } from '@/domain/safety/geography'
import { envConfig } from '@/utils/envConfig'
import { LOCATION_CONFIG } from './location'

/** Not through the request client, which would send the user's session to a foreign host. */
async function ask<Answer>(url: string, params: object) {
  const answer = await send({ method: 'GET', baseURL: import.meta.env.VITE_HOST_MAP_SERVICE, url, params: { key: LOCATION_CONFIG.amapKey, ...params } }, envConfig.timeout)
  if (answer.statusCode !== 200)
    throw answer
  return (answer.data ?? {}) as Answer
}

/** The address of a place; undefined when the service has none to give. */
export async function addressOf(place: Place) {
  try {
    const { status, regeocode, info } = await ask<{ status?: string | number, regeocode?: { formatted_address?: string }, info?: string }>('v3/geocode/regeo', { location: placeText(place), extensions: 'base' })
    if (String(status) === '1')
      return regeocode?.formatted_address || undefined
    console.warn('逆地理失败:', info)
  }
  catch (failure) {
    console.warn('逆地理失败:', failure)
  }
}

/** Up to ten places around "longitude,latitude", by their names. */
export async function findPlaces(keywords: string, location: string) {
  const { pois } = await ask<{ pois?: FoundPlace[] }>('v5/place/around', { keywords, location, page_size: 10 })
  return pois ?? []
}
