/*
 * Checks that the wheels land on the expected areas when opened, when turned, and when the tree
 * ends early.
 */
import { expect, it } from 'vitest'
import { regions } from '~demo/server/account/regions'
import { regionWheels } from './regionWheels'

const namesOf = ({ path }: ReturnType<typeof regionWheels>) => path.map(({ areaName }) => areaName).join('')

it('opens on the given ids or names, and begins anew to the right of a turned wheel', () => {
  const wheels = regionWheels(regions, ['330000', 330100, '西湖区'])
  const [province, , district] = wheels.rows
  expect(namesOf(wheels)).toBe('浙江省杭州市西湖区')
  // The former district's id is not among the new city's areas, so the lookup gives -1 and
  // `Math.max` lifts it to row 0.
  expect(namesOf(wheels.turn([province, 1, district]))).toBe('浙江省宁波市海曙区')
  expect(namesOf(wheels.turn([0, 0, district]))).toBe('北京市北京市东城区')
})

it('ends where the tree ends', () => {
  expect(namesOf(regionWheels([{ areaId: 1, areaName: '海外', areas: null }], [9]))).toBe('海外')
  expect(regionWheels([])).toMatchObject({ columns: [[], [], []], path: [] })
})
