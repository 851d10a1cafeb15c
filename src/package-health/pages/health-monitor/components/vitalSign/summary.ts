import type { VitalSignViewRow } from './views'
import type { PeriodReading } from '@/domain/vitals/abnormalReadings'
import type { PeriodType } from '@/domain/vitals/metricCodes'
import type { PeriodReport } from '@/domain/vitals/monitorReports'
import type { Figure } from '@/domain/vitals/vitalSigns'
import type { MetricCell } from '@/features/vitals/DataMetric/metricCell'
import { splitExceptionLists } from '@/domain/vitals/abnormalReadings'
import { bucketByPeriod } from '@/domain/vitals/monitorSlots'
import { normsOf } from '@/domain/vitals/vitalSigns'
import { circleText } from '../circleText'
import { chartDataOf } from '../report/chartData'

/** A period's report, as far as a view shows it: a year has tens of thousands of readings, too many to keep as state. */
export function summarise(view: VitalSignViewRow, report: PeriodReport, period: PeriodType, sex: Figure) {
  const [field, secondField] = view.fields
  const valuesOf = (reading: PeriodReading) => ({ value: reading[field], compareValue: secondField && reading[secondField] })
  const readings = report.model ?? []
  const norms = normsOf(sex)
  const slots = bucketByPeriod(period, readings, valuesOf, view.dayInterval)
  return {
    normalCount: readings.map(valuesOf).filter(({ value, compareValue }) => view.grade(value, compareValue, norms) === (view.normalGrade ?? 0)).length,
    ...splitExceptionLists(report, view.dataType, sex),
    statistics: report.value ?? {},
    chartData: chartDataOf(slots, view.dataType, (value, compareValue) => view.gradeText(view.grade(value, compareValue, norms))),
  }
}

/** Whether the page would count this reading, such as 36.6 or "128/82", among the abnormal ones. */
export function isAbnormal({ fields: [field, secondField], dataType }: VitalSignViewRow, reading: Figure, sex: Figure) {
  if (circleText(reading) === '--')
    return false
  const [value, secondValue] = String(reading).split('/')
  const { hightList, lowList } = splitExceptionLists({ model: [{ time: 0, [field]: value, ...secondField && { [secondField]: secondValue } }] }, dataType, sex)
  return hightList.length + lowList.length > 0
}

export type Summary = ReturnType<typeof summarise>

/** Up to one decimal; 0 for what is missing. `toFixed` keeps a sum such as 36.300000000000004 from becoming 36.4. */
const roundUp = (figure: Figure) => Math.ceil(Number((Number(figure) * 10).toFixed(6))) / 10 || 0

export function statisticCells(view: VitalSignViewRow, summary: Summary | undefined): MetricCell[] {
  return (view.statistics ?? []).map((keys, index) => {
    const values = keys.map(key => roundUp(summary?.statistics[key]))
    return {
      label: `${['平均', '最高', '最低'][index]}${view.name}`,
      value: summary && values.length > 1 ? values.join('/') : values[0] || '--',
      active: index === 0,
    }
  })
}
