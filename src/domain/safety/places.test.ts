import { expect, it } from 'vitest'
import { addressChoiceOf, distanceText } from './places'

it.each([
  [{ name: '市图书馆', pname: '浙江省', cityname: '杭州市', adname: '西湖区', address: '学士路8号', location: '120.1,30.2' }, { location: '120.1,30.2', address: '浙江省杭州市西湖区学士路8号', name: '市图书馆', adname: '西湖区' }],
  [{ title: '市图书馆', city: '杭州市', district: '西湖区', point: '120.1,30.2' }, { location: '120.1,30.2', address: '杭州市西湖区', name: '市图书馆', adname: '西湖区' }],
  [{ address: '学士路8号', latitude: 30.2, longitude: 120.1 }, { location: '120.1,30.2', address: '学士路8号', name: '', adname: '' }],
])('hands %o on as one form', (place, choice) => {
  expect(addressChoiceOf(place)).toEqual(choice)
})

it.each([[999, '999m'], [1000, '1km'], [1500, '1.5km'], [-1, '--'], [Number.NaN, '--']])('writes %d metres as %s', (metres, text) => {
  expect(distanceText(metres)).toBe(text)
})
