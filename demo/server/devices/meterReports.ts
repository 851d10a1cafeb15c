// The reports that the continuous monitor and the infrared device bring, with what their files say.
import type { Person } from '../data/people'
import dayjs from 'dayjs'
import { MeterKind } from '@/domain/devices/meters'
import { timeText } from '../records/recordAnswer'
import { measurementsOf } from './measurementRoutes'
import { daysAgo, infraredReportTimes, metersOf } from './meters'

const SAMPLE_NOTE = '本报告为演示环境的示例，不能代替医生的诊断。'

/** The first and the last day of each period, in days ago. */
const MONITORED_PERIODS = [[7, 2], [13, 8]]
/**
 * In mmol/L. Both ends count as within the range.
 */
const [LOW, HIGH] = [3.9, 10]

/**
 * Without a bound monitor nothing is measured, so each period returns before monitor.sn is read.
 */
function glucoseReportsOf(person: Person) {
  const [monitor] = metersOf(person, MeterKind.ContinuousGlucoseMonitor)
  const measured = monitor ? measurementsOf(person, monitor.kind) : []
  return MONITORED_PERIODS.flatMap(([first, last]) => {
    // daysAgo gives half past nine in the morning, so both ends are widened to take in whole days.
    const [from, to] = [dayjs(daysAgo(first)).startOf('day'), dayjs(daysAgo(last)).endOf('day')]
    const values = measured.filter(({ time }) => +from <= time && time <= +to).map(({ value }) => value as number)
    // A period without values gives no report, which also spares the sums below an empty list:
    // reduce would throw and the average would divide by zero.
    if (!values.length)
      return []
    // Dated the morning after the period ends: the one from 7 to 2 days ago is created 1 day ago,
    // at 9:30.
    const fields = { name: '动态血糖评估报告', deviceSn: monitor.sn, dateRange: `${from.format('YYYY-MM-DD')} 至 ${to.format('YYYY-MM-DD')}`, createTime: timeText(daysAgo(last - 1)) }
    const lines = [
      `姓名：${person.name}`,
      `设备号：${monitor.sn}`,
      `监测日期：${fields.dateRange}`,
      `测量次数：${values.length} 次`,
      `平均血糖：${(values.reduce((sum, value) => sum + value) / values.length).toFixed(1)} mmol/L`,
      `最高血糖：${Math.max(...values)} mmol/L`,
      `最低血糖：${Math.min(...values)} mmol/L`,
      `目标范围（${LOW} 至 ${HIGH}）内的时间：${Math.round(100 * values.filter(value => LOW <= value && value <= HIGH).length / values.length)}%`,
      SAMPLE_NOTE,
    ]
    // The title heads the PDF and the preview, the lines fill them, and the fields go to the app's
    // list.
    return { fields, title: fields.name, lines }
  })
}

/**
 * Listed from the newest reports to the oldest.
 */
const FINDINGS = [
  { physique: '平和质', mainMask: '无明显不适', subMask: '偶有颈肩发紧' },
  { physique: '气虚质', mainMask: '容易疲乏、气短', subMask: '饭后腹胀' },
  { physique: '阳虚质', mainMask: '怕冷、手脚发凉', subMask: '腰膝酸软、夜尿多' },
]

function infraredReportsOf(person: Person) {
  return infraredReportTimes(person).map((time, index) => {
    // Two reports in a row share a finding: indexes 0 and 1 take the first, 2 and 3 the second, 4
    // and 5 the third.
    const fields = { ...FINDINGS[Math.floor(index / 2) % FINDINGS.length], createTime: timeText(time) }
    const lines = [`姓名：${person.name}`, `报告时间：${fields.createTime}`, `体质：${fields.physique}`, `主症：${fields.mainMask}`, `兼症：${fields.subMask}`, SAMPLE_NOTE]
    return { fields, title: '红外检测报告', lines }
  })
}

/** Newest first. */
export const reportsOf = { glucose: glucoseReportsOf, infrared: infraredReportsOf }
