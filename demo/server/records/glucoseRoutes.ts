// Glucose management: the statistics of the health records, those of a continuous monitor apart from all others.
import type { Person } from '../data/people'
import type { Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { BloodSugarCompareStatistics, BloodSugarIndicatorNote, BloodSugarNormalValue, BloodSugarQuery, BloodSugarStatistics, SugarReading } from '@/domain/records/glucoseReports'
import { BloodSugarType } from '@/domain/records/glucoseReports'
import { RecordSource } from '@/domain/records/records'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { bothPeriods, chartEntries, conclusionOf, quantities, rounded, statisticsOf } from '../compare/figures'
import { personShown } from '../family/family'
import { mean, readingsOfPeriod } from '../vitals/monitorPeriods'
import { glucoseStandardOf } from '../vitals/standards'
import { glucoseGrade } from './recordAnswer'

/**
 * Fixed texts for display. The grades and counts below use the person's own standard instead, so
 * changing these limits changes no figure.
 */
const NORMAL_VALUES: BloodSugarNormalValue[] = [
  { name: '空腹', idealValue: '4.4-6.1', acceptable: '≤7.0', poor: '>7.0' },
  { name: '餐前', idealValue: '4.4-6.1', acceptable: '≤7.0', poor: '>7.0' },
  { name: '餐后', idealValue: '4.4-7.8', acceptable: '≤10.0', poor: '>10.0' },
  { name: '睡前', idealValue: '4.4-7.8', acceptable: '≤9.0', poor: '>9.0' },
]

const INDICATOR_NOTES: BloodSugarIndicatorNote[] = [
  { name: '最高血糖', target: '<10.0mmol/L', description: '所选时间内最高的一次血糖，多出现在餐后1至2小时。经常偏高时，请留意主食的分量。' },
  { name: '最低血糖', target: '≥3.9mmol/L', description: '所选时间内最低的一次血糖。低于3.9mmol/L并伴有心慌、手抖、出冷汗时，请立即进食含糖食物。' },
  { name: '平均血糖', target: '<7.0mmol/L', description: '所选时间内全部血糖的平均值，反映血糖的总体水平。' },
  { name: '血糖波动幅度', target: '<4.4mmol/L', description: '最高血糖与最低血糖之差。波动越小，对血管的损伤越少。' },
  { name: '达标率', target: '>70%', description: '血糖在控糖目标之内的次数占全部测量次数的比例。' },
]

type Query = Pick<BloodSugarQuery, 'type' | 'date' | 'endDate' | 'bloodSugarType'>

/**
 * Splits the readings in two: those of a continuous monitor, or all others that have a record. A
 * reading without a record is in neither group.
 */
function readingsAsked(person: Person, { bloodSugarType, ...period }: Query) {
  const isContinuous = Number(bloodSugarType) === BloodSugarType.Continuous
  // A comparison may be asked for before its periods are chosen.
  return (period.date ? readingsOfPeriod(person, 'glucose', period) : [])
    .filter(({ record }) => record && (record.source === RecordSource.ContinuousMonitor) === isContinuous)
}

/** A day lists its readings, a longer period the means of its days or months. */
function dataListOf(person: Person, readings: Reading<'glucose'>[], type: PeriodType) {
  // For a day, the remark is found by the entry's index, which needs one chart entry for each
  // reading in the same order. Means over days or months have no single reading behind them, so
  // their remark is empty, yet they are graded like readings.
  return chartEntries(readings, type, { dataValue: quantities.glucose }).map((entry, index): SugarReading => {
    const { time, dataValue } = entry as SugarReading
    return { time, dataValue, remark: type === PeriodType.Day ? readings[index].record?.remark : '', ...glucoseGrade(person, dataValue) }
  })
}

function figuresOf(person: Person, readings: Reading<'glucose'>[], type: PeriodType) {
  // map has made a new array, so sorting it leaves the readings in the order that dataListOf
  // relies on.
  const values = readings.map(({ value }) => value).sort((a, b) => a - b)
  const target = glucoseStandardOf(person)
  // Both limits of the target count as normal, just as in glucoseGrade.
  const [lowCount, highCount] = [values.filter(value => value < target.min).length, values.filter(value => value > target.max).length]
  const normalCount = values.length - lowCount - highCount
  // Half a step for an even count: 4 values give 1.5, so the median is the mean of indexes 1 and
  // 2. With 5 values both roundings give index 2.
  const middle = (values.length - 1) / 2
  // Without readings the maximum, minimum, average and median are 0, but the compliance rate is
  // null, as there is nothing to divide by. Otherwise it is a fraction: 10 readings with 1 low and
  // 2 high give 0.7.
  return {
    ...statisticsOf(readings, quantities.glucose) ?? { max: 0, min: 0, avg: 0 },
    middleValue: values.length && rounded(mean([values[Math.floor(middle)], values[Math.ceil(middle)]]), 2),
    complianceRate: values.length ? normalCount / values.length : null,
    lowCount,
    normalCount,
    highCount,
    dataList: dataListOf(person, readings, type),
  }
}

function adviceOn({ highCount, lowCount }: ReturnType<typeof figuresOf>) {
  // A count of 0 is falsy and drops out, so 2 high and 0 low readings mention only the high ones.
  const outliers = [highCount && `${highCount}次偏高`, lowCount && `${lowCount}次偏低`].filter(Boolean).join('、')
  // No readings at all would also end up with this praise, so the caller asks for advice only when
  // there are some.
  return outliers ? `其中有${outliers}，请规律进餐，必要时咨询医生。` : '每次测量都在控糖目标之内，请继续保持。'
}

export const glucose: Routes = {
  'POST healthdata/bloodsugarbusiness/findBloodSugarNormalValueList': () => NORMAL_VALUES,
  'POST healthdata/bloodsugarbusiness/findIndicatorCommentList': () => INDICATOR_NOTES,

  'POST healthdata/bloodsugarbusiness/findBloodSugarCharts': ({ user, params }): BloodSugarStatistics => {
    const person = personShown(user, params.userId)
    // The median is taken out because this answer doesn't carry it; the comparison below does.
    const { middleValue, ...figures } = figuresOf(person, readingsAsked(person, params as Query), params.type)
    return { ...figures, amplitude: rounded(figures.max - figures.min, 1) }
  },

  'POST healthdata/bloodsugarbusiness/findComparData': ({ user, params }): BloodSugarCompareStatistics => {
    const person = personShown(user, params.userId)
    // Both periods are read with the same kind of measurement, so monitor values are not compared
    // with single measurements.
    const both = bothPeriods(params).map(period => readingsAsked(person, { ...period, bloodSugarType: params.bloodSugarType }))
    const [chosen, compared] = both.map(readings => figuresOf(person, readings, params.type))
    // The second period's figures go out under prefixed names, lowCount as compareLowCount, so a
    // new figure in figuresOf shows up in both sets. Advice covers the chosen period only and
    // needs readings in both.
    return {
      ...chosen,
      ...Object.fromEntries(Object.entries(compared).map(([name, value]) => [`compare${name[0].toUpperCase()}${name.slice(1)}`, value])),
      comprehensiveContent: conclusionOf(both, [quantities.glucose]) + (both.every(readings => readings.length) ? adviceOn(chosen) : ''),
    }
  },
}
