/*
 * Holds the shift to one reference point in Beijing, within half a millionth of a degree, and lets
 * Paris through unchanged, since it lies west of the 72.004 limit.
 */
import { expect, it } from 'vitest'
import { positionOnMap } from './mapPosition'

it('moves a satellite\'s position to its place on a Chinese map, and leaves the rest of the world', () => {
  const beijing = positionOnMap({ latitude: 39.915, longitude: 116.404 })
  expect(beijing.latitude).toBeCloseTo(39.916404, 6)
  expect(beijing.longitude).toBeCloseTo(116.410244, 6)
  const paris = { latitude: 48.8584, longitude: 2.2945 }
  expect(positionOnMap(paris)).toEqual(paris)
})
