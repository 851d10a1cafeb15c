import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { watchWhereabouts } from './watchLocation'

const known = { wifiLocation: '120.5,30.1', position: '文三路128号', createTime: '2026-06-17 14:00:00', power: 85 }

it.each([[25 * 60, '1天前'], [90, '1小时前'], [59, '刚刚'], [-5, '刚刚']])('calls a position of %d minutes ago %s', (minutes, age) => {
  const createTime = dayjs().subtract(minutes, 'minute').format('YYYY-MM-DD HH:mm:ss')
  expect(watchWhereabouts({ ...known, createTime })).toMatchObject({ place: { longitude: 120.5, latitude: 30.1 }, address: '文三路128号', age, time: createTime })
})

it.each([{ ...known, wifiLocation: undefined }, { ...known, wifiLocation: '未知,未知' }])('invents no place: %o', (answer) => {
  expect(watchWhereabouts(answer)).toEqual({ place: undefined, address: '--', age: '--', time: '--', battery: { level: 85, isLow: false } })
})

it.each([[0, { level: 0, isLow: true }], ['19', { level: 19, isLow: true }], ['', undefined], [null, undefined]])('reads the battery %j', (power, battery) => {
  expect(watchWhereabouts({ ...known, power }).battery).toEqual(battery)
})
