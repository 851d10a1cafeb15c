import type { PeriodChoice } from '@/features/reports/periodChoice'
import type { PageQuery } from '@/utils/route'
import dayjs from 'dayjs'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { periodChoiceOf } from '@/features/reports/periodChoice'
import { reportDateUtils } from '@/package-health-self/utils/reportDateUtils'
import { formatDateTime, getLastWeekRange } from '@/utils/DateUtils'

/** "2026-03-09", "2026-03" or "2026"; empty for the last 24 hours. Only a span of days has an end. */
export interface ReportPeriod {
  start: string
  end: string
}

export interface ReportKind {
  title: string
  dateType: ReportInfoType
  /** The period of a shared report. Without one that can be read, the latest that has ended. */
  openingPeriod: (query: PageQuery) => ReportPeriod
  /** `loadedAt` is empty until the report has come. */
  periodText: (period: ReportPeriod, loadedAt: string) => string
  /** What another period can be chosen from. */
  choice?: () => PeriodChoice | undefined
  /** The period that begins with the chosen start. */
  periodFrom?: (start: string) => ReportPeriod
  /** Follows the person's name on a share card. A report without it can't be shared. */
  shareTitle?: string
  /** The organs' blocks stand too close for a label each. */
  hidesOrganDates?: boolean
  /** WeChat's own menu shares it for a guest too. */
  guestsMayShare?: boolean
}

const FIRST_MONTH = '2020-02'
const LONG_DAY = 'YYYY年MM月DD日'

function spanOf(range: string): ReportPeriod {
  const [start, end] = range.split('至')
  return { start, end }
}

function openingSpan(query: PageQuery, range: string) {
  const { start, end } = spanOf(range)
  return { start: formatDateTime(query.reportStartTime) || formatDateTime(query.reportTime) || start, end: formatDateTime(query.reportEndTime) || end }
}

const spanText = ({ start, end }: ReportPeriod) => [start, end].map(day => reportDateUtils.getTimeForFomart(day, LONG_DAY)).join('至')

function recentDays(title: string, range: () => string): ReportKind {
  return {
    title,
    dateType: ReportInfoType.Week,
    openingPeriod: query => openingSpan({ ...query, reportTime: undefined }, range()),
    periodText: spanText,
    shareTitle: `${title}数据`,
  }
}

/** By the name of the report's page. */
export const reportKinds = {
  '24-hours-new': {
    title: '近24小时报告',
    dateType: ReportInfoType.Hour,
    openingPeriod: () => ({ start: '', end: '' }),
    periodText: (_, loadedAt) => loadedAt && reportDateUtils.getTodayAndYesterDayTime(loadedAt),
  },
  'day-new': {
    title: '日报',
    dateType: ReportInfoType.Day,
    openingPeriod: query => ({ start: formatDateTime(query.reportTime) || reportDateUtils.getDefaultReportQueryDate(), end: '' }),
    periodText: ({ start }, loadedAt) => loadedAt ? reportDateUtils.getTimeAndTimeYeasterDayRang(start) : start,
    choice: () => periodChoiceOf(ReportInfoType.Day, { min: `${FIRST_MONTH}-01`, max: reportDateUtils.getDefaultReportQueryDate() }),
    periodFrom: start => ({ start, end: '' }),
    shareTitle: '日报数据',
  },
  'week-new': {
    title: '周报',
    dateType: ReportInfoType.Week,
    openingPeriod: query => openingSpan(query, getLastWeekRange()),
    periodText: spanText,
    choice: () => periodChoiceOf(ReportInfoType.Week, { min: FIRST_MONTH }),
    periodFrom: start => ({ start, end: dayjs(start).add(6, 'day').format('YYYY-MM-DD') }),
    shareTitle: '周报数据',
  },
  'month-new': {
    title: '月报',
    dateType: ReportInfoType.Month,
    openingPeriod: query => ({ start: formatDateTime(query.reportTime, 'YYYY-MM') || reportDateUtils.getLastMonth(), end: '' }),
    periodText: ({ start }) => reportDateUtils.getTimeForFomart(start, 'YYYY年MM月'),
    choice: () => periodChoiceOf(ReportInfoType.Month, { min: FIRST_MONTH, max: reportDateUtils.getLastMonth() }),
    periodFrom: start => ({ start, end: '' }),
    shareTitle: '月报数据',
    guestsMayShare: true,
  },
  'year-new': {
    title: '年报',
    dateType: ReportInfoType.Year,
    openingPeriod: query => ({ start: /^\d{4}$/.exec(query.reportTime ?? '')?.[0] ?? reportDateUtils.getLastYear(), end: '' }),
    periodText: ({ start }) => `${start}年`,
    choice: () => periodChoiceOf(ReportInfoType.Year, { min: FIRST_MONTH, latestYear: reportDateUtils.getLastYear() }),
    periodFrom: start => ({ start, end: '' }),
    shareTitle: '年报数据',
  },
  'sevent-days-new': recentDays('近7天健康评估', reportDateUtils.getTodayForSevenDays),
  'thirty-days-new': { ...recentDays('近30天健康评估', reportDateUtils.getTodayForThirtyDays), hidesOrganDates: true },
} satisfies Record<string, ReportKind>

export type ReportPage = keyof typeof reportKinds
