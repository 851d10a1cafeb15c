/** In degrees. All maps here use GCJ-02, the coordinates of Chinese maps. */
export interface Place {
  latitude: number
  longitude: number
}

/** Where a map opens that has no place of its own to show. */
export const DEFAULT_CENTRE: Place = { latitude: 39.909, longitude: 116.39742 }

/** What a map shows: the place in its middle, and how close. Each zoom level doubles the size of things. */
export interface MapView extends Place {
  zoom: number
}

export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

const EARTH_RADIUS_M = 6_378_137
const WORLD_PX = 256
const RADIANS = Math.PI / 180
/** Where Mercator's square world ends. */
const NORTHERNMOST = 85

export const minus = (one: Point, other: Point): Point => ({ x: one.x - other.x, y: one.y - other.y })

/** Where a place lies on a picture of the whole world, in pixels from its north-western corner. */
export function worldPointOf({ latitude, longitude }: Place, zoom: number): Point {
  const size = WORLD_PX * 2 ** zoom
  const sine = Math.sin(Math.min(NORTHERNMOST, Math.max(-NORTHERNMOST, latitude)) * RADIANS)
  return { x: size * (longitude / 360 + 0.5), y: size * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) }
}

export function placeAt({ x, y }: Point, zoom: number): Place {
  const size = WORLD_PX * 2 ** zoom
  return { latitude: Math.atan(Math.sinh((1 - 2 * y / size) * Math.PI)) / RADIANS, longitude: (x / size - 0.5) * 360 }
}

export const metresPerPixel = ({ latitude, zoom }: Omit<MapView, 'longitude'>) => 2 * Math.PI * EARTH_RADIUS_M * Math.cos(latitude * RADIANS) / (WORLD_PX * 2 ** zoom)

/** In metres. */
export function distanceBetween(one: Place, other: Place) {
  const halfSine = (a: number, b: number) => Math.sin((a - b) * RADIANS / 2) ** 2
  const chord = halfSine(one.latitude, other.latitude) + Math.cos(one.latitude * RADIANS) * Math.cos(other.latitude * RADIANS) * halfSine(one.longitude, other.longitude)
  return 2 * EARTH_RADIUS_M * Math.asin(Math.sqrt(chord))
}

/** The closest view, down to `zoom`, that holds all the places and a margin around them. */
export function viewAround(places: Place[], { width, height }: Size, margin: number, closest: number): MapView {
  const points = places.map(place => worldPointOf(place, 0))
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)]
  const span = (values: number[], room: number) => Math.log2(Math.max(1, room - 2 * margin) / (Math.max(...values) - Math.min(...values)))
  const middle = (values: number[]) => (Math.max(...values) + Math.min(...values)) / 2
  return { ...placeAt({ x: middle(xs), y: middle(ys) }, 0), zoom: Math.min(closest, span(xs, width), span(ys, height)) }
}

/** 0 stands for a coordinate that was never set. */
export const isPlace = ({ latitude, longitude }: { [Key in keyof Place]?: unknown }) => !!Number(latitude) && !!Number(longitude)

/** "120.1598,30.2718": longitude first, as maps and watches write it. */
export function parsePlace(text: string | null | undefined): Place | undefined {
  const [longitude, latitude] = (text ?? '').split(',').map(Number.parseFloat)
  return isPlace({ latitude, longitude }) ? { latitude, longitude } : undefined
}

export const placeText = ({ latitude, longitude }: Place) => `${longitude},${latitude}`
