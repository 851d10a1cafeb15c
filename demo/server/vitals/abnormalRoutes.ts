// The abnormal readings of a period.
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import { WatchSignType } from '@/domain/vitals/metricCodes'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { metricAsked } from '../records/routes'
import { sortAbnormal } from './abnormal'
import { readingsOfPeriod } from './monitorPeriods'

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

function abnormalOf<M extends Metric>(user: Person, metric: M, { id, type, date, endDate }: Record<string, any>, counts: (reading: Reading<M>) => boolean = () => true) {
  const person = personShown(user, id)
  return sortAbnormal(person, metric, readingsOfPeriod(person, metric, { type: Number(type), date, endDate }).filter(counts))
}

export const abnormalReadings: Routes = {
  'POST customer/healthData/getAbnormalData': ({ user, params }) => abnormalOf(user, metricAsked(params.dataType), params, ({ record }) => !!record),
  // Like the monitor, it takes the health records together with what the watch has measured.
  'POST customer/report/getWatchAbnormalData': ({ user, params }) => abnormalOf(user, metricOfSign[params.signType] ?? refuse('不支持的数据类型'), params),
}
