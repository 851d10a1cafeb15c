import type { Landmark, Street } from './plan'
import type { Place, Point } from '@/domain/safety/geography'
import { distanceBetween } from '@/domain/safety/geography'
import { LANDMARKS, PERIOD, placeOnMap, pointOnPlan, riverAt, STREETS, wayTo } from './plan'

const NUMBERS_EVERY_M = 30
/** Puts number 128 of 文三路, where the parents live, beside the simulated phone. */
const FIRST_NUMBER_AT = -1920

const offStreet = (street: Street, { x, y }: Point) => wayTo(street.at, street.runsEast ? y : x)

/** Of a point on the plan: the nearest house at the nearest street. Even numbers stand on the southern and western side. */
function addressOf(point: Point) {
  const street = STREETS.reduce((nearest, other) => Math.abs(offStreet(other, point)) < Math.abs(offStreet(nearest, point)) ? other : nearest)
  const along = (street.runsEast ? point.x : point.y) - FIRST_NUMBER_AT
  const number = 2 * Math.floor(((along % PERIOD) + PERIOD) % PERIOD / NUMBERS_EVERY_M) + (offStreet(street, point) > 0 ? 1 : 0)
  return { pname: '浙江省', cityname: '杭州市', adname: wayTo(riverAt(point.y), point.x) < 0 ? '西湖区' : '拱墅区', address: `${street.name}${number || 2}号` }
}

export function addressAt(place: Place) {
  const { pname, cityname, adname, address } = addressOf(pointOnPlan(place))
  return `${pname}${cityname}${adname}${address}`
}

/** The repetition of a landmark that lies nearest. */
function nearest({ x, y }: Landmark, from: Point) {
  return placeOnMap({ x: from.x + wayTo(from.x, x), y: from.y + wayTo(from.y, y) })
}

/** The landmarks whose name or address holds the words, from the nearest on. */
export function placesAround(centre: Place, words: string) {
  const from = pointOnPlan(centre)
  return LANDMARKS
    .map(landmark => ({ name: landmark.name, ...addressOf(landmark), place: nearest(landmark, from) }))
    .filter(({ name, address }) => `${name} ${address}`.includes(words))
    .map(found => ({ ...found, distance: distanceBetween(centre, found.place) }))
    .sort((a, b) => a.distance - b.distance)
}
