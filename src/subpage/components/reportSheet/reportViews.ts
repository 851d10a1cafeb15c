import type { HealthReportInfo } from '@/domain/reports/olderReport'
import type { StatusTrendEntry } from '@/domain/reports/statusTrend'
import type { PeriodChoice } from '@/features/reports/periodChoice'
import { getDefaultReportQueryDate, ReportInfoType } from '@/domain/reports/reportPeriods'
import { periodChoiceOf } from '@/features/reports/periodChoice'
import { healthStatuUtils } from '@/subpage/utils/healthStatuUtils'
import { dateHelper, getLastWeekRange, getMonthStartBefore, getPeriodBefore, today } from '@/utils/DateUtils'

/** As the back end is asked: a time, a day, a month or a year, and for a span of days its last one. */
export interface OlderPeriod {
  date: string
  endDate: string
}

export interface ReportView {
  reportType: ReportInfoType
  firstPeriod: () => OlderPeriod
  periodText: (period: OlderPeriod) => string
  choice?: () => PeriodChoice | undefined
  periodFrom?: (start: string) => OlderPeriod
  /** Only a report on several days has one. */
  trend?: { title: string, entriesOf: (report: HealthReportInfo, period: OlderPeriod) => StatusTrendEntry[] }
  /** Labels only at both ends of a strip that has no room for more. */
  hidesDates?: boolean
  /** What a share sends, and the task that it does. */
  share?: { link: string, title: string, pointsType: number }
  /** Which field heads the analysis of each school of medicine. */
  tcmTitle: 'name' | 'dictName'
  wmTitle: 'name' | 'dictName'
}

const FIRST_DAY = '2020-01-01'

/** The back end itself finds the report day of a moment. Ours only says when it is time for another moment. */
const presentMomentIn = (_reportDay: string) => dateHelper.getCurrentTime('YYYY-MM-DD HH:mm:ss')

function spanOf(range: string) {
  const [date, endDate] = range.split('至')
  return { date, endDate }
}
const spanText = ({ date, endDate }: OlderPeriod) => [date, endDate].filter(Boolean).join('至')
const daily = (title: string): ReportView['trend'] => ({ title, entriesOf: ({ healthTrend }) => healthStatuUtils.getHealthDaysStatus(healthTrend ?? [], 'MM-DD') })

/** By the name of the page. */
export const reportViews = {
  'daliyReport': {
    reportType: ReportInfoType.Day,
    firstPeriod: () => ({ date: presentMomentIn(getDefaultReportQueryDate()), endDate: '' }),
    periodText: ({ date }) => dateHelper.getTimeAndTimeYeasterDayRang(date),
    choice: () => periodChoiceOf(ReportInfoType.Day, { min: FIRST_DAY }),
    periodFrom: day => ({ date: `${day} 12:00:00`, endDate: '' }),
    share: { link: 'reportDaily', title: '的日报数据', pointsType: 28 },
    tcmTitle: 'dictName',
    wmTitle: 'name',
  },
  'weekReport': {
    reportType: ReportInfoType.Week,
    firstPeriod: () => spanOf(getLastWeekRange()),
    periodText: spanText,
    choice: () => periodChoiceOf(ReportInfoType.Week, { min: FIRST_DAY }),
    periodFrom: monday => ({ date: monday, endDate: getPeriodBefore(monday, -6, 1) }),
    trend: daily('周健康状态趋势'),
    share: { link: 'reportWeekly', title: '周健康状态趋势', pointsType: 29 },
    tcmTitle: 'dictName',
    wmTitle: 'name',
  },
  'monthReport': {
    reportType: ReportInfoType.Month,
    firstPeriod: () => ({ date: getPeriodBefore(today.value, 1, 3), endDate: '' }),
    periodText: spanText,
    choice: () => periodChoiceOf(ReportInfoType.Month, { min: FIRST_DAY, max: getMonthStartBefore(1) }),
    periodFrom: date => ({ date, endDate: '' }),
    trend: daily('月健康状态趋势'),
    hidesDates: true,
    share: { link: 'reportMonthly', title: '月健康状态趋势', pointsType: 30 },
    tcmTitle: 'dictName',
    wmTitle: 'name',
  },
  'yearReport': {
    reportType: ReportInfoType.Year,
    firstPeriod: () => ({ date: getPeriodBefore(today.value, 1, 4), endDate: '' }),
    periodText: spanText,
    choice: () => periodChoiceOf(ReportInfoType.Year, { min: FIRST_DAY }),
    periodFrom: date => ({ date, endDate: '' }),
    trend: { title: '年健康状态趋势', entriesOf: ({ healthTrend }, { date }) => healthStatuUtils.getHealthYearStatus(healthTrend ?? [], 'MM', date) },
    share: { link: 'reportYear', title: '本年健康状态趋势', pointsType: 31 },
    tcmTitle: 'name',
    wmTitle: 'name',
  },
  'sevenDaysReport': {
    reportType: ReportInfoType.Week,
    firstPeriod: () => spanOf(dateHelper.getTodayForSevenDays()),
    periodText: spanText,
    trend: daily('近7天健康状态'),
    tcmTitle: 'dictName',
    wmTitle: 'name',
  },
  'thirtyDaysReport': {
    reportType: ReportInfoType.Week,
    firstPeriod: () => spanOf(dateHelper.getTodayForThirtyDays()),
    periodText: spanText,
    trend: daily('近30天健康状态'),
    hidesDates: true,
    tcmTitle: 'dictName',
    wmTitle: 'name',
  },
  '24hour': {
    reportType: ReportInfoType.Hour,
    firstPeriod: () => ({ date: '', endDate: '' }),
    periodText: ({ date }) => date && dateHelper.getTodayAndYesterDayTime(date),
    tcmTitle: 'dictName',
    wmTitle: 'dictName',
  },
} satisfies Record<string, ReportView>

export type OlderReportPage = keyof typeof reportViews
