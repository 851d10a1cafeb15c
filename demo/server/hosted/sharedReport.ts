// What a shared report's link shows to whoever gets it.
import type { ReportPeriod } from '../reports/reportDays'
import type { Document } from './layout'
import { createDecipheriv } from 'node:crypto'
import dayjs from 'dayjs'
import { gradeOfStatus } from '@/domain/reports/healthStatus'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { personById } from '../data/people'
import { prose } from '../data/prose'
import { healthAssessmentOf } from '../reports/assessment'
import { olderReportOf } from '../reports/olderReport'

/** As agreed in `.env.demo`. */
const LINK_KEY = 'kestovademoshare'

interface Kind {
  title: string
  dates: RegExp
  period: (first: string, last: string) => ReportPeriod
}

/**
 * The pattern of a kind settles how many dates its link carries, so `period` can count on a last
 * date for the weekly kind alone. A daily link of 2024-05-01 asks for the report whose startTime
 * is 2024-05-02.
 */
const kinds: Record<string, Kind> = {
  // A day's link names the day on which the report begins, not the one on which it ends.
  reportDaily: { title: '日报', dates: /^\d{4}-\d\d-\d\d$/, period: day => ({ dateType: ReportInfoType.Day, startTime: dayjs(day).add(1, 'day').format('YYYY-MM-DD') }) },
  reportWeekly: { title: '周报', dates: /^\d{4}-\d\d-\d\d\/\d{4}-\d\d-\d\d$/, period: (startTime, endTime) => ({ dateType: ReportInfoType.Week, startTime, endTime }) },
  reportMonthly: { title: '月报', dates: /^\d{4}-\d\d$/, period: startTime => ({ dateType: ReportInfoType.Month, startTime }) },
  reportYear: { title: '年报', dates: /^\d{4}$/, period: startTime => ({ dateType: ReportInfoType.Year, startTime }) },
}

/**
 * The keys are looked up in `analyse` by name, and their order is the order of the table's rows.
 */
const AVERAGES = { hr: '心率', so: '血氧', temp: '体温', dbp: '血压', bloodsugar: '血糖', uricAcid: '尿酸', exerciseStep: '步数', sleep: '睡眠' }

function personOfLink(code: string) {
  try {
    // ECB mode takes no initialization vector, hence the null. AES-128 needs a key of exactly 16
    // bytes.
    const cipher = createDecipheriv('aes-128-ecb', LINK_KEY, null)
    return personById(Number(cipher.update(code, 'hex', 'utf8') + cipher.final('utf8')))
  }
  catch {
    // A code that can't be deciphered gives the same undefined as a missing person, so the page is
    // simply not found instead of failing.
    return undefined
  }
}

/** `dates` is what follows the person in the link. */
export function sharedReportPage(kindName: string, code: string, dates: string): Document | undefined {
  const kind = kinds[kindName]
  const person = personOfLink(code)
  const [first, last] = dates.split('/')
  // The pattern checks the form and Date.parse the value: 2024-13 fits the monthly pattern but is
  // no date. Kinds with a single date have no `last`, so `first` is checked twice.
  if (!person || !kind?.dates.test(dates) || [first, last ?? first].some(date => Number.isNaN(Date.parse(date))))
    return
  const period = kind.period(first, last)
  const { assessment } = healthAssessmentOf(person, person, period)
  const { analyse, analysis } = olderReportOf(person, person, period)
  // An average that is missing or 0 drops its row. When no row is left, the table's heading goes
  // too.
  const rows = Object.entries(AVERAGES).filter(([name]) => analyse![name]).map(([name, label]) => `| ${label} | ${analyse![name]}`)
  return {
    title: `${person.name}的${kind.title}`,
    banner: { icon: 'red-heart', subtitle: `${dates.replace('/', ' 至 ')} ${gradeOfStatus(assessment!.status!).name}` },
    body: prose(`
      ${assessment!.analysisSummary}
      ${rows.length ? ['| 指标 | 平均', ...rows].join('\n') : ''}
      # 饮食建议`) + analysis!.diet![0].content + prose('> 监测数据仅作为参考，不作为诊断、治疗依据。'),
  }
}
