/*
 * Turns stored health records into the form that the app reads. recordAnswer fills the fields that
 * all kinds share, then fieldsOfKind adds or replaces those of the metric, with grades for glucose
 * and blood pressure. Times leave as text and metrics as numeric kinds. Nothing is stored or
 * changed here.
 */
import type { Person } from '../data/people'
import type { Metric, Values } from '../data/readings/metrics'
import type { StoredRecord } from './records'
import type { HealthDataRecord, RecordKind } from '@/domain/records/records'
import dayjs from 'dayjs'
import { RecordSource } from '@/domain/records/records'
import { getBloodPressureStatus, getBloodPressureStatusText } from '@/domain/vitals/vitalSignBands'
import { colors } from '@/theme'
import { bmiInfoOf } from '../scale/bodyReport'
import { sortAbnormal } from '../vitals/abnormal'
import { glucoseStandardOf } from '../vitals/standards'
import { metricOfKind } from './records'

export const timeText = (time: number) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

/**
 * Searches metricOfKind backwards. Object keys are strings, hence the Number; a metric missing
 * from that table would throw.
 */
const kindOfMetric = (metric: Metric) => Number(Object.entries(metricOfKind).find(([, known]) => known === metric)![0]) as RecordKind

export function glucoseGrade(person: Person, value: number) {
  const { min, max } = glucoseStandardOf(person)
  const [statusName, color] = value < min ? ['偏低', colors.low.DEFAULT] : value > max ? ['偏高', colors.danger.DEFAULT] : ['正常', colors.good.DEFAULT]
  return { statusName, color }
}

function bloodPressureGrade({ systolic, diastolic }: Values['bloodPressure']) {
  const status = getBloodPressureStatus(systolic, diastolic)
  // The status is used as an index, so the order of these colors must match the numbers of the
  // statuses.
  const color = [colors.good, colors.low, colors.caution, colors.high, colors.danger][status].DEFAULT
  return { statusName: getBloodPressureStatusText(status), color }
}

function fieldsOfKind(person: Person, record: StoredRecord): Partial<HealthDataRecord> {
  const { id, metric, value, source, pulse, height, waist, hipSize, body } = record
  switch (metric) {
    case 'glucose':
      return glucoseGrade(person, value as number)
    case 'bloodPressure': {
      const pressure = value as Values['bloodPressure']
      // A pressure is an object, so the shared String(value) can't show it; 163 over 98 becomes
      // "163,98". A missing pulse is sent as an empty string.
      return { dataValue: `${pressure.systolic},${pressure.diastolic}`, pulse: String(pulse ?? ''), ...bloodPressureGrade(pressure) }
    }
    case 'bloodFat':
      // The four fats go out as fields of their own, so the single value is left empty.
      return { dataValue: '', ...value as Values['bloodFat'] }
    case 'weight':
      // pbfId repeats the record's own id, but only for a weight that came from a device. Without
      // a height there is no BMI.
      return {
        height,
        waist: waist ?? null,
        hipSize: hipSize ?? null,
        bodyFat: body?.bodyFat ?? null,
        pbfId: source === RecordSource.Device ? id : null,
        bmiInfo: height ? bmiInfoOf(value as number, height) : null,
      }
    default:
      return {}
  }
}

/**
 * Weight counts as normal whatever its value. Any other record is sorted on its own and is normal
 * if it lands in no abnormal group.
 */
function isNormal(person: Person, record: StoredRecord) {
  return record.metric === 'weight' || Object.values(sortAbnormal(person, record.metric, [record])).flat().length === 0
}

/** A record as the app is sent it. */
export function recordAnswer(person: Person, record: StoredRecord): HealthDataRecord {
  // The fields of the kind must come last, as they replace the shared dataValue for blood pressure
  // and blood fat.
  return {
    id: record.id,
    userId: person.id,
    dataType: kindOfMetric(record.metric),
    dataValue: String(record.value),
    time: timeText(record.time),
    createTime: timeText(record.createdAt),
    updateTime: record.updatedAt ? timeText(record.updatedAt) : null,
    upType: record.source,
    remark: record.remark ?? '',
    dataStatus: isNormal(person, record) ? 1 : 2,
    ...fieldsOfKind(person, record),
  }
}
