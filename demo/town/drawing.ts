/*
 * Draws the ground of the map as SVG markup for one sheet. The sheet's corners are turned into
 * metres on the plan, and what lies in that area is worked out there, where streets are straight
 * and the town repeats. Only when a path is written or a name is placed do `corner` and `onSheet`
 * go back to pixels, which brings in the bends. The helpers inside `drawTown` share the area's
 * bounds and the two rows of steps, so these must be set before a helper runs.
 */
import type { Label } from './labels'
import type { LandmarkKind, Street } from './plan'
import type { Point } from '@/domain/safety/geography'
import type { GroundSheet } from '@/platform/mapGround'
import { CENTRED, circle, line, shape, tag, text, WHITE } from '../server/pictures/svg'
import { labelsAt, TEXT_SIZE } from './labels'
import { PARKS, PERIOD, placeOnMap, pointOnPlan, RIVER_WIDTH, riverAt, STREETS } from './plan'

const LAND = '#F5F3EE'
const HOUSE = '#E7E3DA'
const PARK = '#CDE8BF'
const WATER = '#A9D6EE'
const MAIN_STREET = { fill: '#FFE6A8', edge: '#E9C46E', metres: 30 }
const SIDE_STREET = { fill: WHITE, edge: '#DAD5C8', metres: 14 }
const NAMES = { street: '#65563A', park: '#2C6B3F', water: '#1F6A96' }
const LANDMARKS: Record<LandmarkKind, { colour: string, sign: string }> = {
  medical: { colour: '#C8403A', sign: '医' },
  transport: { colour: '#2F6FC0', sign: '站' },
  school: { colour: '#7C5BB5', sign: '学' },
  leisure: { colour: '#2F8556', sign: '游' },
  shop: { colour: '#A85A0A', sign: '店' },
  office: { colour: '#55666E', sign: '务' },
  homes: { colour: '#6E6A60', sign: '住' },
}

/** More metres to the pixel, and nothing of a town can be seen. */
const FURTHEST_VIEW = 80
/** From some distance only the larger half of the houses are drawn, and from further none. */
const LOTS = [{ upTo: 2.7, metres: 85 }, { upTo: 5, metres: 170 }]
/** Between two corners of a bent line. */
const STRIDE_M = 200

/** `at`, and the same place in every repetition of the town between the two ends. */
function repeated(at: number, from: number, to: number) {
  // Counts whole periods from `at`: for 24 between -7000 and 7000, `first` is -1 and the length 3,
  // which gives -5976, 24 and 6024. With no repetition in between, the list is empty.
  const first = Math.ceil((from - at) / PERIOD)
  return Array.from({ length: Math.max(0, Math.floor((to - at) / PERIOD) - first + 1) }, (_, index) => at + (first + index) * PERIOD)
}

/**
 * Gives `count` + 1 values, both ends included. `count` must not be 0, or the division yields NaN.
 */
const steps = (from: number, to: number, count: number) => Array.from({ length: count + 1 }, (_, index) => from + (to - from) * index / count)

/** Always the same for one spot on the plan, and without a pattern. */
function chanceAt(x: number, y: number) {
  const wild = Math.sin(x * 12.9898 + y * 78.233) * 43758.5453
  return wild - Math.floor(wild)
}

export function drawTown({ width, height, metresPerPixel, pointOf, placeAt }: GroundSheet) {
  const land = tag('rect', { width, height, fill: LAND })
  if (metresPerPixel > FURTHEST_VIEW)
    return land

  // The part of the endless plan that lies under the sheet, with room for the bends.
  const [southWest, northEast] = [{ x: 0, y: height }, { x: width, y: 0 }].map(corner => pointOnPlan(placeAt(corner)))
  const [left, right, bottom, top] = [southWest.x - STRIDE_M, northEast.x + STRIDE_M, southWest.y - STRIDE_M, northEast.y + STRIDE_M]

  const onSheet = (x: number, y: number) => pointOf(placeOnMap({ x, y }))
  const corner = (x: number, y: number) => {
    const point = onSheet(x, y)
    // A tenth of a pixel is fine enough to see and keeps the markup short.
    return `${Math.round(point.x * 10) / 10} ${Math.round(point.y * 10) / 10}`
  }
  const path = (corners: Point[]) => `M${corners.map(({ x, y }) => corner(x, y)).join('L')}`
  // A straight street needs corners along its way, because only corners are bent; between them the
  // line stays straight.
  const eastward = steps(left, right, Math.ceil((right - left) / STRIDE_M))
  const northward = steps(bottom, top, Math.ceil((top - bottom) / STRIDE_M))

  function streetPaths({ at, runsEast }: Street) {
    return runsEast
      ? repeated(at, bottom, top).map(y => path(eastward.map(x => ({ x, y }))))
      : repeated(at, left, right).map(x => path(northward.map(y => ({ x, y }))))
  }

  function streets(isMain: boolean) {
    const { fill, edge, metres } = isMain ? MAIN_STREET : SIDE_STREET
    const d = STREETS.filter(street => street.isMain === isMain).flatMap(streetPaths).join('')
    // The width follows the scale down to a minimum: at 20 metres to the pixel a main street would
    // be 1.5 pixels wide and is drawn with 3. The wider line beneath shows as an edge of 0.75
    // pixels on either side.
    const wide = Math.max(isMain ? 3 : 1, metres / metresPerPixel)
    return line(d, edge, wide + 1.5) + line(d, fill, wide)
  }

  /** The lots between neighbouring streets, over the whole area. */
  function lots(runsEast: boolean, from: number, to: number, lotSize: number) {
    // A lot needs the streets on both its sides, even when they lie outside the area. The widest
    // gap is 1210 m, from 2150 to the next repetition of -2640 at 3360, so 1500 m more at each end
    // is enough.
    const edges = STREETS.filter(street => street.runsEast === runsEast).flatMap(({ at }) => repeated(at, from - PERIOD / 4, to + PERIOD / 4)).sort((a, b) => a - b)
    return edges.slice(1).flatMap((end, index) => {
      // Keeps 22 m clear of the middle of each street. Between 24 and 500 that leaves 46 to 478,
      // which a lot size of 85 divides into 5 lots of 86.4 m.
      const [start, finish] = [edges[index] + 22, end - 22]
      const borders = steps(start, finish, Math.max(1, Math.round((finish - start) / lotSize)))
      return borders.slice(1).map((border, lot): [number, number] => [borders[lot], border])
    }).filter(([start, end]) => end > from && start < to)
  }

  function houses(lotSize: number) {
    const rows = lots(true, bottom, top, lotSize)
    return shape(lots(false, left, right, lotSize).flatMap(([west, east]) => rows.map(([south, north]) => {
      // Taken within one period, so that a lot gets the same house in every repetition of the
      // town. The ten periods added keep the remainder from being negative.
      const chance = chanceAt(Math.round((west + 10 * PERIOD) % PERIOD), Math.round((south + 10 * PERIOD) % PERIOD))
      if (chance < 0.1)
        return ''
      // Further digits of the same chance vary the shape: 0.5 gives a side of 15 m and a depth of
      // 21 m.
      const [side, depth] = [7 + 16 * (chance * 7 % 1), 9 + 24 * (chance * 13 % 1)]
      return `${path([{ x: west + side, y: south + 8 }, { x: east - 7, y: south + 8 }, { x: east - 7, y: north - depth }, { x: west + side, y: north - depth }])}Z`
    })).join(''), HOUSE)
  }

  function parks() {
    // The area is widened by half a park, so that one whose middle lies outside still shows its
    // near part.
    return PARKS.flatMap(({ x, y, halfWidth, halfHeight, lake }) => repeated(x, left - halfWidth, right + halfWidth).flatMap(x => repeated(y, bottom - halfHeight, top + halfHeight).map((y) => {
      // A power of 1 gives an ellipse. A small one pushes the corners outwards: at 45 degrees, 0.3
      // turns 0.71 into 0.90, almost a rectangle. `wobble` makes the shore uneven.
      const round = (share: number, power: number, wobble = 0) => `${path(steps(0, 2 * Math.PI, 36).map((angle) => {
        const [cosine, sine] = [Math.cos(angle), Math.sin(angle)]
        const reach = share * (1 + wobble * Math.sin(3 * angle + 1) + wobble * Math.sin(2 * angle))
        return { x: x + halfWidth * reach * Math.sign(cosine) * Math.abs(cosine) ** power, y: y + halfHeight * reach * Math.sign(sine) * Math.abs(sine) ** power }
      }))}Z`
      return shape(round(1, 0.3), PARK) + (lake ? shape(round(0.5, 1, 0.16), WATER) : '')
    })))
  }

  function river() {
    // The river runs over 1000 m east of each repetition's origin, so the search starts half a
    // period further west. The extra corner after each step follows its curve more closely.
    const d = repeated(0, left - PERIOD / 2, right).map(x => path(northward.flatMap(y => [y, y + STRIDE_M / 2]).map(y => ({ x: x + riverAt(y), y })))).join('')
    return line(d, PARK, (RIVER_WIDTH + 70) / metresPerPixel) + line(d, WATER, Math.max(3, RIVER_WIDTH / metresPerPixel))
  }

  function name(label: Label, x: number, y: number) {
    const point = onSheet(x, y)
    const size = TEXT_SIZE[label.kind]
    const written = (dy: number, colour: string, more = {}) => text(label.words, 0, dy, size, colour, { ...CENTRED, 'stroke': WHITE, 'stroke-width': 3, 'paint-order': 'stroke', ...more })
    const at = (...parts: string[]) => tag('g', { transform: `translate(${point.x.toFixed(1)} ${point.y.toFixed(1)})` }, ...parts)
    if (label.kind === 'landmark') {
      const { colour, sign } = LANDMARKS[label.landmark.kind]
      return at(circle(0, -6, 9, colour), text(sign, 0, -2, 11, WHITE, CENTRED), written(17, colour))
    }
    if (label.kind !== 'street')
      return at(written(5, NAMES[label.kind]))
    const { runsEast } = label.street
    // The bend turns a street a little, so its direction is measured on the sheet, towards a point
    // 20 m further on: eastwards, or southwards for an upright name, which reads downwards.
    const ahead = onSheet(runsEast ? x + 20 : x, runsEast ? y : y - 20)
    const turn = runsEast ? Math.atan2(ahead.y - point.y, ahead.x - point.x) : Math.atan2(point.x - ahead.x, ahead.y - point.y)
    const upright = { 'writing-mode': 'vertical-rl', 'dominant-baseline': 'central' }
    return at(tag('g', { transform: `rotate(${(turn * 180 / Math.PI).toFixed(1)})` }, runsEast ? written(5, NAMES.street) : written(0, NAMES.street, upright)))
  }

  const names = labelsAt(metresPerPixel).flatMap(label => repeated(label.x, left, right).flatMap(x => repeated(label.y, bottom, top).map(y => name(label, x, y))))

  // Later parts cover earlier ones: parks and river hide the houses and side streets beneath them,
  // while main streets cross over both. Of the lot sizes that fit the scale only the first counts,
  // so at 2 metres to the pixel it is 85.
  return [
    land,
    ...LOTS.filter(({ upTo }) => metresPerPixel < upTo).slice(0, 1).map(({ metres }) => houses(metres)),
    streets(false),
    ...parks(),
    river(),
    streets(true),
    ...names,
  ].join('')
}
