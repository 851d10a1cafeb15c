// The abnormal readings of a period.
import type { Metric } from '../data/readings'
import type { Routes } from '../endpoint'
import { WatchSignType } from '@/domain/vitals/metricCodes'
import { readingsOf } from '../data/readings'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { metricAsked } from '../records/routes'
import { reportDaysOf, spanOf } from '../reports/reportDays'
import { sortAbnormal } from './abnormal'
import { readingsOfPeriod } from './monitorPeriods'

/**
 * Looked up by the signType of a request. A code without an entry gives undefined, which the
 * report route turns into a refusal.
 */
const metricOfSign: Record<number, Metric | undefined> = {
  [WatchSignType.BloodPressure]: 'bloodPressure',
  [WatchSignType.HeartRate]: 'heartRate',
  [WatchSignType.Respiration]: 'respiration',
  [WatchSignType.Temperature]: 'temperature',
  [WatchSignType.BloodOxygen]: 'bloodOxygen',
  [WatchSignType.Glucose]: 'glucose',
  [WatchSignType.UricAcid]: 'uricAcid',
  [WatchSignType.BloodFat]: 'bloodFat',
}

export const abnormalReadings: Routes = {
  'POST customer/healthData/getAbnormalData': ({ user, params: { id, type, date, endDate, dataType } }) => {
    const [person, metric] = [personShown(user, id), metricAsked(dataType)]
    // spanOfPeriod compares the type with ===, so it is made a number first. Readings without a
    // record are dropped before sorting, which is what keeps the watch's own readings out of these
    // lists.
    return sortAbnormal(person, metric, readingsOfPeriod(person, metric, { type: Number(type), date, endDate }).filter(({ record }) => record))
  },

  // Those that a report has counted, so it goes by report days.
  'POST customer/report/getWatchAbnormalData': ({ user, params: { id, type, date, endDate, signType } }) => {
    const [person, metric] = [personShown(user, id), metricOfSign[signType] ?? refuse('不支持的数据类型')]
    // The span's two ends are spread into readingsOf as its from and to. There is no filter on
    // record here, so watch readings count as well.
    return sortAbnormal(person, metric, readingsOf(person, metric, ...spanOf(reportDaysOf({ dateType: Number(type), startTime: date, endTime: endDate }))))
  },
}
