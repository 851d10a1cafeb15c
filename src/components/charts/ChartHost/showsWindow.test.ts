import { expect, it } from 'vitest'
import { showsWindow } from './showsWindow'

it.each([
  [undefined, false],
  [{ startValue: 0, endValue: 9 }, false],
  [{ startValue: 3, endValue: 9 }, true],
  [{ startValue: 0, endValue: 6 }, true],
  [[{ start: 50 }], true],
  [{ start: 0, end: 100 }, false],
])('of ten categories with the zoom %j: %s', (dataZoom, isWindow) => {
  expect(showsWindow({ xAxis: { type: 'category', data: [...'0123456789'] }, dataZoom })).toBe(isWindow)
})
