import type { Landmark, Street } from './plan'
import type { Point, Size } from '@/domain/safety/geography'
import { LANDMARKS, PARKS, PERIOD, RIVER_WIDTH, riverAt, STREETS, wayTo } from './plan'

/** A name on the map, with its middle in metres on the plan. */
export type Label = Point & { words: string } & (
  | { kind: 'street', street: Street }
  | { kind: 'park' | 'water' }
  | { kind: 'landmark', landmark: Landmark }
)

/** In pixels. */
export const TEXT_SIZE = { street: 13, park: 14, water: 14, landmark: 13 }
const ICON_PX = 20
const FREE_PX = 14
const BETWEEN_STREET_NAMES_PX = 430

/** More metres to the pixel, and this is not named. */
const NAMED_UP_TO = { sideStreet: 6, landmark: 12, homes: 4.5 }

function sizeOf({ kind, words, ...label }: Label): Size {
  const length = [...words].length * TEXT_SIZE[kind]
  const isUpright = 'street' in label && !label.street.runsEast
  if (kind === 'landmark')
    return { width: length, height: ICON_PX + TEXT_SIZE[kind] }
  return isUpright ? { width: TEXT_SIZE[kind], height: length } : { width: length, height: TEXT_SIZE[kind] }
}

function streetNames(isMain: boolean, metresPerPixel: number): Label[] {
  const count = Math.max(1, Math.round(PERIOD / metresPerPixel / BETWEEN_STREET_NAMES_PX))
  return STREETS.filter(street => street.isMain === isMain).flatMap((street, order) => Array.from({ length: count }, (_, index) => {
    // Names of neighbouring streets don't stand in a row.
    const along = (index + (order * 0.37 + 0.2) % 1) * PERIOD / count
    return { kind: 'street' as const, words: street.name, street, x: street.runsEast ? along : street.at, y: street.runsEast ? street.at : along }
  }))
}

function isCovered({ x, y }: Point) {
  return PARKS.some(park => Math.abs(wayTo(park.x, x)) < park.halfWidth && Math.abs(wayTo(park.y, y)) < park.halfHeight)
    || Math.abs(wayTo(riverAt(y), x)) < RIVER_WIDTH
}

/** In the order in which they get their room. */
function candidates(metresPerPixel: number): Label[] {
  const landmarks = LANDMARKS.map((landmark): Label => ({ kind: 'landmark', words: landmark.name, landmark, x: landmark.x, y: landmark.y }))
  const isHomes = (label: Label) => label.kind === 'landmark' && label.landmark.kind === 'homes'
  return [
    ...PARKS.map((park): Label => ({ kind: 'park', words: park.name, x: park.x, y: park.y - park.halfHeight * 0.82 })),
    ...PARKS.flatMap((park): Label[] => park.lake ? [{ kind: 'water', words: park.lake, x: park.x, y: park.y }] : []),
    ...[-1900, 700].map((y): Label => ({ kind: 'water', words: '清水河', x: riverAt(y), y })),
    ...streetNames(true, metresPerPixel),
    ...metresPerPixel < NAMED_UP_TO.landmark ? landmarks.filter(label => !isHomes(label)) : [],
    ...metresPerPixel < NAMED_UP_TO.sideStreet ? streetNames(false, metresPerPixel).filter(label => !isCovered(label)) : [],
    ...metresPerPixel < NAMED_UP_TO.homes ? landmarks.filter(isHomes) : [],
  ]
}

/** The names that have room beside each other. It is worked out for the whole town, so that moving the map changes none. */
export function labelsAt(metresPerPixel: number) {
  const placed: (Label & { size: Size })[] = []
  for (const label of candidates(metresPerPixel)) {
    const size = sizeOf(label)
    const isFree = placed.every(other =>
      Math.abs(wayTo(other.x, label.x)) > (size.width + other.size.width + FREE_PX) / 2 * metresPerPixel
      || Math.abs(wayTo(other.y, label.y)) > (size.height + other.size.height + FREE_PX) / 2 * metresPerPixel)
    if (isFree)
      placed.push({ ...label, size })
  }
  return placed
}
