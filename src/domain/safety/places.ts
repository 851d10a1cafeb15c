import type { Place } from './geography'
import { placeText } from './geography'

/** A place of the map service's search. Its answers come in several forms. */
export interface FoundPlace {
  name?: string
  title?: string
  address?: string
  /** Province, city and district. */
  pname?: string
  cityname?: string
  adname?: string
  city?: string
  district?: string
  /** "longitude,latitude", or one of the two forms after it. */
  location?: string
  point?: string
  latitude?: number | string
  longitude?: number | string
  /** In metres, from the middle of the search. */
  distance?: number | string
}

export interface AddressChoice {
  /** "longitude,latitude"; empty when the place has none. */
  location: string
  address: string
  name: string
  adname: string
}

const joined = (...parts: (string | undefined)[]) => parts.join('')

export const titleOf = ({ name, title, address }: FoundPlace) => name || title || address || ''
export const districtOf = ({ adname, district, city }: FoundPlace) => adname || district || city || ''

export function addressChoiceOf(place: FoundPlace): AddressChoice {
  const { name, title, address, pname, cityname, adname, city, district, location, point, latitude, longitude } = place
  return {
    location: location || point || (latitude && longitude ? placeText({ latitude, longitude } as Place) : ''),
    address: pname ? joined(pname, cityname, adname, address) : city ? joined(city, district, address) : titleOf(place),
    name: name || title || '',
    adname: adname || district || '',
  }
}

export function distanceText(metres: number) {
  if (!(metres >= 0))
    return '--'
  return metres < 1000 ? `${Math.round(metres)}m` : `${Number((metres / 1000).toFixed(1))}km`
}
