import { expect, it } from 'vitest'
import { distanceBetween, metresPerPixel, parsePlace, placeAt, viewAround, worldPointOf } from './geography'

const hangzhou = { latitude: 30.2718, longitude: 120.1598 }
const harbin = { latitude: 45.8038, longitude: 126.535 }

it.each([hangzhou, harbin])('draws a kilometre as long as it is', (place) => {
  const zoom = 15
  const { x, y } = worldPointOf(place, zoom)
  for (const step of [{ x: 1, y: 0 }, { x: 0, y: 1 }]) {
    const pixels = 1000 / metresPerPixel({ ...place, zoom })
    const other = placeAt({ x: x + step.x * pixels, y: y + step.y * pixels }, zoom)
    expect(distanceBetween(place, other)).toBeCloseTo(1000, -1)
  }
})

it('shows two places as close as the margin allows, and neighbours no closer than asked', () => {
  const size = { width: 390, height: 300 }
  const view = viewAround([hangzhou, harbin], size, 60, 17)
  const [south, north] = [hangzhou, harbin].map(place => worldPointOf(place, view.zoom))
  expect(south.y - north.y).toBeCloseTo(300 - 2 * 60)
  expect(worldPointOf(view, view.zoom).y).toBeCloseTo((south.y + north.y) / 2)
  expect(viewAround([hangzhou, hangzhou], size, 60, 17).zoom).toBe(17)
})

it.each([
  ['120.5,30.1', { longitude: 120.5, latitude: 30.1 }],
  ['120.5', undefined],
  ['东经,北纬', undefined],
  ['0,0', undefined],
  [null, undefined],
])('reads the place %j', (text, place) => {
  expect(parsePlace(text)).toEqual(place)
})
