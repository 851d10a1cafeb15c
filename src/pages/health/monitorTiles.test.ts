import type { MonitorTile } from './monitorTiles'
import type { EstimateRecords, MonitorRecords } from '@/domain/vitals/healthIndex'
import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { estimatedTiles, measuredTiles } from './monitorTiles'

const at = new Date(2026, 2, 9, 8, 5).getTime()
const time = at / 1000

/** The value and the badge, as the tile reads. */
function textOf({ value, grade }: MonitorTile) {
  return `${value.map(part => `${part.prefix ?? ''}${part.value}${part.unit}`).join('')} ${grade?.statusText ?? ''}`.trim()
}

it('keeps the order of the device\'s list, skips unknown types, and leaves a tile without a record blank', () => {
  const tiles = measuredTiles({ hrData: { hr: 72, hrTime: time } }, ['ecg', 'xyz', 'dbp', 'hr'])
  expect(tiles.map(tile => [tile.title, textOf(tile), tile.time])).toEqual([['心电', '--次/分', '--'], ['心率', '72次/分', '2026-03-09 08:05']])
})

it.each([[at, '2026-03-09 08:05'], ['2026-03-09 08:05:30', '2026-03-09 08:05'], ['soon', '']])('shows the time %s as "%s"', (hrTime, shown) => {
  expect(measuredTiles({ hrData: { hr: 72, hrTime } }, ['hr'])[0].time).toBe(shown)
})

const apnoea = (osaRiskLevel: number | string, osaRiskRangeMin: number, osaRiskRangeMax: number) => ({ osaData: { osaRiskLevel, osaRiskRangeMin, osaRiskRangeMax, time } })

it.each<[string, MonitorRecords, string]>([
  ['hr', { hrData: { hr: '0', hrTime: time, hrMessage: '无' } }, '--次/分'],
  ['hr', { hrData: { hr: 72, hrTime: time, hrMessage: '心率正常' } }, '72次/分 正常'],
  ['temp', { tempData: { esTemp: '37.8', tempTime: time, tempMessage: '低热' } }, '37.8°C 异常'],
  ['sleep', { sleepData: { sleep: 125, sleepTime: time } }, '2小时5分'],
  ['sleep', { sleepData: { sleep: 120, sleepTime: time } }, '2小时0分'],
  ['sleep', { sleepData: { sleep: '45', sleepTime: time } }, '--小时45分'],
  ['sleep', { sleepData: { sleep: 0, sleepTime: time } }, '--小时--分'],
  ['arrhythmia', { arrhythmiaData: { measureCount: 12, measureResult: 1, time } }, '已采集12次 正常'],
  ['arrhythmia', { arrhythmiaData: { measureCount: 12, measureResult: '2', time } }, '已采集12次 疑似异常'],
  ['arrhythmia', { arrhythmiaData: { measureCount: 12, measureResult: '', time } }, '已采集12次'],
  ['osa', apnoea('', 0, 5), '--次'],
  ['hr', { hrData: { hr: 0, hrTime: time, hrMessage: '正常' } }, '--次/分'],
  ['osa', apnoea(1, 5, 15), '5≤AHI<15 轻度'],
  ['osa', apnoea(3, 30, 0), 'AHI>30 重度'],
  ['osa', apnoea(7, 0, 5), 'AHI<5 正常'],
  ['pressure', { pressureData: { pressure: 85, level: 4, time } }, '85 偏高'],
  ['pressure', { pressureData: { pressure: 0, level: 0, time } }, '--'],
])('%s of %j reads "%s"', (type, records, text) => {
  expect(textOf(measuredTiles(records, [type])[0])).toBe(text)
})

it('lets one unreadable record spoil only its own tile', () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  const records = { hrData: { hr: 72, hrTime: time, hrMessage: 1 as never }, stepData: { step: 900, stepTime: time } }
  expect(measuredTiles(records, ['hr', 'step']).map(textOf)).toEqual(['--次/分', '900步'])
  expect(logged).toHaveBeenCalledWith('解析 hrData 数据出错:', expect.any(Error))
})

it('grades the estimates by the bounds and the sex of the person shown', () => {
  const records: EstimateRecords = { bloodSugarData: { bloodsugar: 9, time }, uricAcidData: { value: 400, time }, bloodFatData: { value: 5.6, time } }
  const grades = (sex: number) => estimatedTiles(records, ['sugar', 'uric', 'bloodFat'], sex).map(tile => tile.grade?.statusText)
  expect(grades(1)).toEqual(['正常', '正常', undefined])

  storage.set('sugarMax', 7.8)
  storage.set('bloodFatStandardValue', { minTc: 2.8, maxTc: 5.2 })
  expect(grades(2)).toEqual(['异常', '异常', '异常'])
  expect(estimatedTiles(records, ['sugar', 'bloodFat'], 2, ['sugar']).map(textOf)).toEqual(['9mmol/L --', '5.6mmol/L 异常'])
})

it('grades no estimate that is still being modelled, and shows half a blood pressure as such', () => {
  const records: EstimateRecords = {
    dbpData: { GDbp: 128, DDbp: '', DbpTime: time, DbpMessage: '正常' },
    bloodSugarData: { bloodsugar: 0, time, model: 1 },
    uricAcidData: { value: 500, time, status: 1 },
    bloodFatData: { value: 4, time, status: 1 },
  }
  const [pressure, ...others] = estimatedTiles(records, ['dbp', 'sugar', 'uric', 'bloodFat'])
  expect(textOf(pressure)).toBe('128/--mmHg 正常')
  expect(others.map(tile => tile.isModelling && tile.grade?.statusText)).toEqual(['建模中', '建模中', '建模中'])
})

it.each([[185, 55, '正常', ' 异常'], [185, '', '正常', ' 异常'], [185, 95, undefined, ' 异常'], [85, 55, '低血压', ' 异常'], [120, 80, undefined, '']])('warns of %s/%s, which the back end calls %s: "%s"', (GDbp, DDbp, DbpMessage, grade) => {
  expect(textOf(estimatedTiles({ dbpData: { GDbp, DDbp, DbpTime: time, DbpMessage } }, ['dbp'])[0])).toBe(`${GDbp}/${DDbp || '--'}mmHg${grade}`)
})

it.each(['', 0, '0.0'])('gives no grade to an estimate of %j', (none) => {
  const records: EstimateRecords = {
    dbpData: { GDbp: none, DDbp: none, DbpTime: time, DbpMessage: '低血压' },
    bloodSugarData: { bloodsugar: none, time },
    uricAcidData: { value: none, time },
    bloodFatData: { value: none, time },
  }
  expect(estimatedTiles(records, ['dbp', 'sugar', 'uric', 'bloodFat']).map(textOf)).toEqual(['--/--mmHg', '--mmol/L', '--μmol/L', '--mmol/L'])
})
