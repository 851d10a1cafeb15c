import type { DateRange, DateWheels } from './dateWheels'
import { beforeEach, expect, it, vi } from 'vitest'
import { dateWheels } from './dateWheels'

beforeEach(() => void vi.setSystemTime(new Date(2026, 2, 15, 10)))

const spans = ({ columns }: DateWheels) => columns.map(texts => `${texts[0]}-${texts.at(-1)}`).join(' ')

function turnTo(wheels: DateWheels, column: number, text: string) {
  expect(wheels.columns[column]).toContain(text)
  return wheels.turn(wheels.rows.map((row, index) => index === column ? wheels.columns[column].indexOf(text) : row))
}

it.each<[string | number | undefined, DateRange, string, string]>([
  ['1958-02-03', { mode: 'date' }, '1958-02-03', '1900年-2026年 1月-12月 1日-28日'],
  ['', { mode: 'date' }, '2026-03-15', '1900年-2026年 1月-3月 1日-15日'],
  ['2031-01-01', { mode: 'date' }, '2026-03-15', '1900年-2026年 1月-3月 1日-15日'],
  [0, { mode: 'date', min: '1970-02-10' }, '1970-02-10', '1970年-2026年 2月-12月 10日-28日'],
  ['2024-03', { mode: 'month', min: new Date(2024, 1, 20) }, '2024-03', '2024年-2026年 2月-12月'],
  ['2020', { mode: 'year', min: '2017-06-01', max: '2030' }, '2020', '2017年-2030年'],
  [undefined, { mode: 'date', min: '2027-01-01' }, '2026-03-15', '2026年-2026年 3月-3月 15日-15日'],
  [undefined, { mode: 'minute' }, '2026-03-15 10:00:00', '1900年-2026年 1月-3月 1日-15日 0时-10时 0分-0分'],
  ['2026-03-14 23:05:41', { mode: 'minute' }, '2026-03-14 23:05:00', '1900年-2026年 1月-3月 1日-15日 0时-23时 0分-59分'],
  ['2026-03-01', { mode: 'minute', min: '2026-03-14 08:30' }, '2026-03-14 08:30:00', '2026年-2026年 3月-3月 14日-15日 8时-23时 30分-59分'],
])('opens %j within %j on %s', (value, range, opensOn, offers) => {
  const wheels = dateWheels(value, range)
  expect([wheels.value, spans(wheels)]).toEqual([opensOn, offers])
})

it('keeps the day inside its month when the month or the year turns', () => {
  const leapDay = turnTo(dateWheels('2024-01-31', { mode: 'date' }), 1, '2月')
  expect(leapDay.value).toBe('2024-02-29')
  expect(turnTo(leapDay, 0, '2023年').value).toBe('2023-02-28')
})

it('keeps the month and the day, not their rows, when turning off a limit', () => {
  const wheels = turnTo(dateWheels('2024-06-25', { mode: 'date', min: '2024-06-20' }), 0, '2025年')
  expect([wheels.value, wheels.rows]).toEqual(['2025-06-25', [1, 5, 24]])
  expect(turnTo(wheels, 0, '2026年').value).toBe('2026-03-15')
})

it('offers the weeks that begin within the limits, and opens on the week of the value', () => {
  const wheels = dateWheels('2026-03-08', { mode: 'week', min: '2026-02-18' })
  expect(wheels.columns).toEqual([['2026-03-09 至 2026-03-15', '2026-03-02 至 2026-03-08', '2026-02-23 至 2026-03-01']])
  expect(wheels.value).toBe('2026-03-02')
  expect(wheels.turn([2]).value).toBe('2026-02-23')
  expect(dateWheels('2020-01-01', { mode: 'week' }).value).toBe('2026-03-09')
})
