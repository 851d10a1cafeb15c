import { expect, it } from 'vitest'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { tooltipAt } from '~tests/unit/tooltip'
import { stepBarOption } from '../components/stepBarOption'
import { generateChartData } from './chartAdapter'

const day = { type: PeriodType.Day, date: '2026-03-09' }
const week = { type: PeriodType.Week, date: '2025-12-29', endDate: '2026-01-04' }
const month = { type: PeriodType.Month, date: '2026-03-01' }

it.each([[8432, 2000], [6000, 1200], [6001, 1500], [0, 20], [3, 1]])('draws %i steps on five intervals of %i', (hrData, interval) => {
  expect(generateChartData({ model: [{ hrData }] }, day)).toMatchObject({ min: 0, max: 5 * interval, interval })
})

it('keeps the points of a day as they come', () => {
  const model = [{ time: '09:00', hrData: '120' }, { time: '08:00', hrData: 'x', value: 5 }, {}]
  expect(generateChartData({ model }, day)).toMatchObject({ xData: ['09:00', '08:00', '0'], yData: [120, 0, 0] })
})

it('gives each day of a week its last point, however time and steps are written', () => {
  const newYear = new Date(2026, 0, 1, 8).getTime()
  const model = [
    { time: '2025-12-29 08:00:00', value: 1 },
    { time: '2025-12-29 21:00:00', value: 0, stepData: 300, hrData: 9 },
    { time: newYear, hrData: '400' },
    { time: String(newYear + 86_400_000), value: 500 },
    { time: 'never', value: 7 },
  ]
  expect(generateChartData({ model }, week)).toMatchObject({
    xData: ['12-29', '12-30', '12-31', '01-01', '01-02', '01-03', '01-04'],
    yData: [300, 0, 0, 400, 500, 0, 0],
  })
})

it('opens a month on the seven days up to its last steps, and ignores other months', () => {
  const data = generateChartData({ model: [{ time: '2026-03-20', value: 800 }, { time: '2026-04-25', value: 9 }, { time: '2025-03-28', value: 9 }] }, month)
  const option = stepBarOption(data)

  expect([data.xData.length, data.xData[0]]).toEqual([31, '01日'])
  expect(option.dataZoom).toMatchObject({ startValue: 13, endValue: 19, zoomLock: true })
  expect(tooltipAt(option, 19)).toBe('800步\n20日')
})

it.each([day, week, month])('has no bars without points: %j', (period) => {
  expect([null, {}, { model: [] }].flatMap(stats => generateChartData(stats, period).xData)).toEqual([])
})
