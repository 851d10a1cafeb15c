import type { PeriodReading } from './abnormalReadings'
import { expect, it } from 'vitest'
import { splitExceptionLists } from './abnormalReadings'
import { VitalSignType } from './metricCodes'

const reportOf = (field: string, values: number[]) => ({ model: values.map((value, time): PeriodReading => ({ [field]: value, time })) })

it.each([
  [VitalSignType.HeartRate, 'hrData', [110, 45, 72, 101], [45], [110, 101]],
  [VitalSignType.BloodOxygen, 'soData', [88, 92, 97], [88], [92]],
  [VitalSignType.Respiration, 'respiratory', [7, 10, 16, 30, 61], [10], [30]],
  [VitalSignType.Temperature, 'temp', [33, 36.5, 37.3, 41.5, 43], [], [37.3, 41.5]],
  [VitalSignType.Glucose, 'xtDate', [3.2, 6, 12.5], ['3.2'], ['12.5']],
  [VitalSignType.UricAcid, 'uaValue', [100, 400, 430], [], ['430']],
  [VitalSignType.BloodFat, 'value', [0, 99], [], []],
])('sorts the readings of sign %i, leaving out the normal and the invalid', (type, field, values, low, high) => {
  const { lowList, hightList } = splitExceptionLists(reportOf(field, values), type)
  expect([lowList, hightList].map(list => list.map(point => point.values))).toEqual([low, high])
})

it('lists a blood pressure as its pair, with its time', () => {
  const model = [{ highDbp: 150, lowDbp: 95, time: 1 }, { highDbp: 85, lowDbp: 55, time: 2 }]
  expect(splitExceptionLists({ model }, VitalSignType.BloodPressure)).toEqual({ hightList: [{ values: '150/95', time: 1 }], lowList: [{ values: '85/55', time: 2 }] })
})

it('writes dashes for what an abnormal reading lacks', () => {
  const model = [{ highDbp: 150, xtDate: null, time: 1 }]
  expect([VitalSignType.BloodPressure, VitalSignType.Glucose].map(type => splitExceptionLists({ model }, type).hightList[0].values)).toEqual(['150/--', '--'])
})

it('judges uric acid by the sex of the person measured', () => {
  expect(splitExceptionLists(reportOf('uaValue', [400]), VitalSignType.UricAcid, '2').hightList).toHaveLength(1)
})
