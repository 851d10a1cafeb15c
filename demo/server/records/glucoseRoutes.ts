// Glucose management: the statistics of the health records, those of a continuous monitor apart from all others.
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { StoredRecord } from './records'
import type { BloodSugarCompareStatistics, BloodSugarIndicatorNote, BloodSugarNormalValue, BloodSugarQuery, BloodSugarStatistics, SugarReading } from '@/domain/records/glucoseReports'
import { BloodSugarType } from '@/domain/records/glucoseReports'
import { RecordSource } from '@/domain/records/records'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { clockText, seconds } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { mean, readingsOfPeriod } from '../vitals/monitorPeriods'
import { glucoseStandardOf } from '../vitals/standards'
import { glucoseGrade } from './recordAnswer'

type Glucose = Pick<StoredRecord<'glucose'>, 'time' | 'value' | 'remark'>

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

const round = (value: number, decimals = 1) => Number(value.toFixed(decimals))

function recordsAsked(person: Person, { type, date, endDate, bloodSugarType }: BloodSugarQuery) {
  const isContinuous = Number(bloodSugarType) === BloodSugarType.Continuous
  // A comparison may be asked for before its periods are chosen.
  return (date ? readingsOfPeriod(person, 'glucose', { type, date, endDate }) : [])
    .flatMap(({ record }) => record && (record.source === RecordSource.ContinuousMonitor) === isContinuous ? [record] : [])
}

/** One mean for each day, or for each month of a year. */
function meansOf(records: Glucose[], type: PeriodType): Glucose[] {
  const slots = new Map<string, Glucose[]>()
  for (const record of records) {
    const slot = clockText(record.time).slice(0, type === PeriodType.Year ? 7 : 10)
    slots.get(slot)?.push(record) ?? slots.set(slot, [record])
  }
  return [...slots.values()].map(slot => ({ time: slot[0].time, value: round(mean(slot.map(({ value }) => value))) }))
}

function statisticsOf(person: Person, query: BloodSugarQuery) {
  const records = recordsAsked(person, query)
  const dataList = (query.type === PeriodType.Day ? records : meansOf(records, query.type))
    .map(({ time, value, remark = '' }): SugarReading => ({ time: seconds(time), dataValue: value, remark, ...glucoseGrade(person, value) }))

  const values = records.map(({ value }) => value).sort((a, b) => a - b)
  const target = glucoseStandardOf(person)
  const [lowCount, highCount] = [values.filter(value => value < target.min).length, values.filter(value => value > target.max).length]
  const normalCount = values.length - lowCount - highCount
  const counted = { dataList, lowCount, normalCount, highCount }
  if (!values.length)
    return { ...counted, max: 0, min: 0, avg: 0, middleValue: 0, complianceRate: null }

  const middle = (values.length - 1) / 2
  const middleValue = round(mean([values[Math.floor(middle)], values[Math.ceil(middle)]]), 2)
  return { ...counted, max: values.at(-1)!, min: values[0], avg: round(mean(values)), middleValue, complianceRate: round(normalCount / values.length, 4) }
}

type Statistics = ReturnType<typeof statisticsOf>

function conclusionOf(chosen: Statistics, compared: Statistics) {
  if (!chosen.dataList.length || !compared.dataList.length)
    return `${chosen.dataList.length ? '对比' : '所选'}时间内没有血糖记录，暂时无法对比。坚持测量，才能看出变化。`
  const change = round(chosen.avg - compared.avg)
  const trend = change ? `比对比时间${change > 0 ? '升高' : '降低'}了${Math.abs(change)}mmol/L` : '与对比时间持平'
  const outliers = [chosen.highCount && `${chosen.highCount}次偏高`, chosen.lowCount && `${chosen.lowCount}次偏低`].filter(Boolean).join('、')
  return `所选时间的平均血糖为${chosen.avg}mmol/L，${trend}。${outliers ? `其中有${outliers}，请规律进餐，必要时咨询医生。` : '每次测量都在控糖目标之内，请继续保持。'}`
}

export const glucose: Routes = {
  'POST healthdata/bloodsugarbusiness/findBloodSugarNormalValueList': () => NORMAL_VALUES,
  'POST healthdata/bloodsugarbusiness/findIndicatorCommentList': () => INDICATOR_NOTES,

  'POST healthdata/bloodsugarbusiness/findBloodSugarCharts': ({ user, params }): BloodSugarStatistics => {
    const { middleValue, ...statistics } = statisticsOf(personShown(user, params.userId), params as BloodSugarQuery)
    return { ...statistics, amplitude: round(statistics.max - statistics.min) }
  },

  'POST healthdata/bloodsugarbusiness/findComparData': ({ user, params }): BloodSugarCompareStatistics => {
    const [person, query] = [personShown(user, params.userId), params as BloodSugarQuery]
    const [chosen, compared] = [query, { ...query, date: params.compareDate, endDate: params.compareEndDate }].map(period => statisticsOf(person, period))
    const comparedFields = Object.entries(compared).map(([name, value]) => [`compare${name[0].toUpperCase()}${name.slice(1)}`, value])
    return { ...chosen, ...Object.fromEntries(comparedFields), comprehensiveContent: conclusionOf(chosen, compared) }
  },
}
