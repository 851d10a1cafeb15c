// The figures of the eight metrics over a period, graded as the pages of abnormal readings list them.
import type { Quantity } from '../compare/figures'
import type { Person } from '../data/people'
import type { Reading } from '../data/readings'
import type { GradedMetric, Tally } from './dayHealth'
import type { ReportDay } from './reportDays'
import type { MetricStatistics, PhysiologicalMetricsReport } from '@/domain/reports/physiologicalMetrics'
import { comparedFats } from '@/domain/compare/bloodFats'
import { divide } from '@/domain/reports/reportMetrics'
import { quantities, statisticsOf } from '../compare/figures'
import { prose } from '../data/prose'
import { readingsOf } from '../data/readings'
import { countBands, reportMetricOf } from '../vitals/bandCounts'
import { mean } from '../vitals/monitorPeriods'
import { bloodFatStandardOf } from '../vitals/standards'
import { gradedMetrics, isWorrying, tallyOf } from './dayHealth'
import { spanOf } from './reportDays'

/**
 * Serves both for a fat average within its limits and for the status of a metric that gives no
 * cause for worry.
 */
const NORMAL = '正常'

/**
 * The good text also goes with a metric that has some abnormal readings, as long as their share
 * stays below the worrying one.
 */
const WORDS: Record<GradedMetric, { good: string, bad: string }> = {
  heartRate: { good: '心率平稳，心脏负担不大，请继续保持适量活动。', bad: '请避免熬夜、浓茶和情绪激动；静息时仍然心慌、胸闷，请尽快就医。' },
  bloodOxygen: { good: '血液供氧充足。', bad: '请多开窗通风，睡觉时侧卧；如有气短、嘴唇发紫，请尽快就医。' },
  respiration: { good: '呼吸节律平稳。', bad: '每天做两次腹式呼吸，每次五分钟；如有喘憋，请尽快就医。' },
  temperature: { good: '体温正常。', bad: '请多喝温水、注意休息；体温超过38.5℃或持续三天不退，请就医。' },
  bloodPressure: { good: '血压控制得不错，请继续少盐饮食、按时服药。', bad: '每天吃盐不超过5克，按时服药，不要自行停药；早晚各量一次血压，持续偏高请就医调整用药。' },
  glucose: { good: '血糖大多在目标范围内。', bad: '主食换一部分杂粮，先吃菜、再吃肉、最后吃饭，饭后半小时散步。' },
  uricAcid: { good: '尿酸大多在正常范围内，每天请喝够水。', bad: '少吃动物内脏、海鲜和浓肉汤，不喝啤酒，每天喝水2000毫升左右。' },
  bloodFat: { good: '血脂平稳，请继续清淡饮食。', bad: '少吃肥肉、油炸食品和甜点，多吃蔬菜和豆制品，建议到医院抽血复查。' },
}

/** The name of the band that a value falls into. */
function wordFor<M extends GradedMetric>(person: Person, metric: M, value: Reading<M>['value']) {
  // The value is counted as if it were a lone reading, so that an average is judged by the same
  // bands as the readings themselves. If no band counted it, taking the name below would throw.
  const counts = countBands(person, metric, [{ time: 0, value }])
  return reportMetricOf(metric).bands.find(({ field }) => counts[field])!.name
}

function fatAverages(person: Person, readings: Reading<'bloodFat'>[]): MetricStatistics {
  const standard: Record<string, number> = bloodFatStandardOf(person)
  return Object.fromEntries(comparedFats.flatMap(({ key, suffix }) => {
    const average = statisticsOf(readings, quantities[key])!.avg
    // Both comparisons are strict, so an average right on a limit is still normal.
    const word = average < standard[`min${suffix}`] ? '偏低' : average > standard[`max${suffix}`] ? '偏高' : NORMAL
    return [[`${key}Avg`, average], [`${key}AvgStatus`, word]]
  }))
}

/**
 * Needs at least one reading: the first pressure and the statistics are used below without a
 * check. Callers must turn away an empty list, as reportOn does.
 */
function valuesOf(person: Person, metric: GradedMetric, readings: Reading<GradedMetric>[]): MetricStatistics {
  if (metric === 'bloodFat')
    return fatAverages(person, readings as Reading<'bloodFat'>[])

  if (metric === 'bloodPressure') {
    // Sorted by the systolic side alone, so the lowest and highest are real pairs, not the
    // extremes of each side. From 118/82 and 131/76 come min 118/82, max 131/76 and avg 125/79.
    const pressures = (readings as Reading<'bloodPressure'>[]).map(({ value }) => value).sort((a, b) => a.systolic - b.systolic)
    const average = (side: 'systolic' | 'diastolic') => Math.round(mean(pressures.map(pressure => pressure[side])))
    const values = { avg: { systolic: average('systolic'), diastolic: average('diastolic') }, min: pressures[0], max: pressures.at(-1)! }
    return Object.fromEntries(Object.entries(values).flatMap(([name, value]) =>
      [[name, `${value.systolic}/${value.diastolic}`], [`${name}Status`, wordFor(person, metric, value)]]))
  }

  const values = statisticsOf(readings as Reading<typeof metric>[], quantities[metric] as Quantity<typeof metric>)!
  return Object.fromEntries(Object.entries(values).flatMap(([name, value]) => [[name, value], [`${name}Status`, wordFor(person, metric, value)]]))
}

function summaryOf(metric: GradedMetric, { avg }: MetricStatistics, tally: Tally) {
  const { title, unit } = reportMetricOf(metric)
  const { count, abnormal } = tally
  // Blood fat has no single average, only names such as tcAvg, so its sentence goes without one.
  const average = avg ? `，平均${avg}${unit}` : ''
  const share = abnormal ? `，其中${abnormal}次不在正常范围（${divide(abnormal, count)}%）` : '，全部正常'
  return prose(`共记录${title}${count}次${average}${share}。\n> ${WORDS[metric][isWorrying(metric, tally) ? 'bad' : 'good']}`)
}

function reportOn(person: Person, metric: GradedMetric, days: ReportDay[]): MetricStatistics {
  const readings = readingsOf(person, metric, ...spanOf(days))
  // A metric without readings has a count and nothing else, so readers must expect its status,
  // summary and averages to be missing.
  if (!readings.length)
    return { count: 0 }
  const counts: Record<string, number> = countBands(person, metric, readings)
  const tally = tallyOf(person, metric, readings)
  const values = valuesOf(person, metric, readings)
  // The first band is the normal one and is left out. On a tie the earlier band stays, because
  // only a larger count replaces it.
  const commonest = reportMetricOf(metric).bands.slice(1).reduce((most, band) => counts[band.field] > counts[most.field] ? band : most)
  // The commonest abnormal band is named only once the share is worrying: 9 abnormal heart rates
  // of 100 still read as normal, 10 do not.
  return { ...counts, ...values, status: isWorrying(metric, tally) ? commonest.name : NORMAL, summary: summaryOf(metric, values, tally) }
}

/**
 * Reads the whole span from the first day to the last, days without a grade included. The keys are
 * the groups of the metrics, by which the older report looks them up.
 */
export function physiologicalMetricsOf(person: Person, days: ReportDay[]): PhysiologicalMetricsReport {
  return Object.fromEntries(gradedMetrics.map(metric => [reportMetricOf(metric).group, reportOn(person, metric, days)]))
}
