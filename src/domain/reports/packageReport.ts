// The report on the health records of a week, a month or a year. Which metrics it tells of is up to its reader's cards.
import type { ReportPerson } from './olderReport'
import type { BandRow, ReportMetric } from './reportMetrics'
import type { Figure } from '@/domain/vitals/vitalSignBands'
import { RecordType } from '@/domain/vitals/metricCodes'
import { hasFraction, numberOrZero } from '@/utils/numbers'
import { divide, olderReportBandColors, reportMetrics } from './reportMetrics'

/** The averages, the extremes and the counts of a metric's readings. */
type MetricGroup = Partial<Record<string, Figure>>

export interface HealthDataReport {
  user?: ReportPerson | null
  /** By the `group` of `reportMetrics`; the weight's is "weight". */
  percentage?: Partial<Record<string, MetricGroup | null>> | null
}

type ReportCounts = NonNullable<HealthDataReport['percentage']>

export interface AverageLine {
  name: string
  value: string
}

/** What a line is called, its figures and their unit. Several figures are joined by "/". */
type LineOfMetric = [name: string, fields: string[], unit: string]

const averageLines: Partial<Record<number, { group: string, lines: LineOfMetric[] }>> = {
  [RecordType.Weight]: { group: 'weight', lines: [['平均体重：', ['avgWeight'], 'kg'], ['平均BMI：', ['avgBmi'], '']] },
  [RecordType.Glucose]: { group: 'bloodsugar', lines: [['平均血糖：', ['avg'], 'mmol/L']] },
  [RecordType.BloodPressure]: { group: 'dbMean', lines: [['平均血压：', ['avgHigh', 'avgLow'], 'mmHg']] },
  [RecordType.UricAcid]: { group: 'uricAcid', lines: [['平均尿酸：', ['avg'], 'μmol/L']] },
  [RecordType.BloodFat]: {
    group: 'bloodFat',
    lines: [
      ['平均总胆固醇：', ['avgTc'], 'mmol/L'],
      ['平均甘油三酯：', ['avgTg'], 'mmol/L'],
      ['平均高密度脂蛋白：', ['avgHdl'], 'mmol/L'],
      ['平均低密度脂蛋白：', ['avgLdl'], 'mmol/L'],
    ],
  },
  [RecordType.HeartRate]: { group: 'hrMean', lines: [['平均心率：', ['avg'], '次/分']] },
  [RecordType.Temperature]: { group: 'tempMean', lines: [['平均体温：', ['avg'], '℃']] },
  [RecordType.BloodOxygen]: { group: 'soMean', lines: [['平均血氧：', ['avg'], '%']] },
  [RecordType.Respiration]: { group: 'respiratoryMean', lines: [['平均呼吸率：', ['avg'], '次/分']] },
}

/** In the order of the record types, each a `RecordType`. */
export function averageLinesOf(counts: ReportCounts, types: number[]): AverageLine[] {
  return types.flatMap((type) => {
    const { group, lines } = averageLines[type] ?? { group: '', lines: [] }
    const textOf = (field: string) => Number(counts[group]?.[field]) > 0 ? String(counts[group]![field]) : '--'
    return lines.map(([name, fields, unit]) => ({ name, value: fields.map(textOf).join('/') + unit }))
  })
}

/** How one metric's readings fall into its bands. */
export interface PackageAnalysisCard {
  title: string
  /** The slices of the ring, in the order of the rows. */
  values: number[]
  rows: BandRow[]
  count: string
  /** None for blood fat. */
  figures: string[]
  abnormal: number
}

/** These are sent without a total in a period without readings. Their bands then have 0.0 percent. */
const MAY_LACK_TOTAL = [RecordType.HeartRate, RecordType.BloodOxygen, RecordType.Respiration, RecordType.Temperature, RecordType.BloodPressure]

function figuresOf({ recordType, unit }: ReportMetric, group: MetricGroup) {
  if (recordType === RecordType.BloodFat)
    return []
  const textOf = (field: string) => recordType === RecordType.Temperature && hasFraction(numberOrZero(group[field])) ? Number(group[field]).toFixed(1) : group[field] || 0
  const fieldsOf = (name: string) => recordType === RecordType.BloodPressure ? [`${name}High`, `${name}Low`] : [name]
  return [['平均', 'avg'], ['最低', 'min'], ['最高', 'max']].map(([label, name]) => `${label}:${fieldsOf(name).map(textOf).join('/')}${unit}`)
}

export function packageCardsOf(counts: ReportCounts, types: number[]): PackageAnalysisCard[] {
  return types.flatMap(type => reportMetrics.filter(({ recordType }) => recordType === type)).map((metric) => {
    const group = counts[metric.group] ?? {}
    const values = metric.bands.map(({ field }) => numberOrZero(group[field]))
    const total = numberOrZero(group.count) || Number(MAY_LACK_TOTAL.includes(metric.recordType))
    return {
      title: metric.title,
      values,
      rows: metric.bands.map(({ name }, index) => ({ name, count: values[index], ratio: divide(values[index], total), bgColor: olderReportBandColors[index] })),
      count: `累计:${numberOrZero(group.count)}次`,
      figures: figuresOf(metric, group),
      abnormal: values.slice(1).reduce((sum, value) => sum + value, 0),
    }
  })
}
