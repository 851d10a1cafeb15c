/*
 * Gives the queries with which the pages of this topic are opened, by route, and marks the one
 * that shows nothing by design. `tests/pages.ts` collects these lines, turns objects and lists
 * into JSON, and throws for a route that is no page or that another topic has too.
 */
import type { PageLines } from '~tests/pages'

const month = { timeType: 3, date: '2026-06', endDate: '', userId: 1001 }
/**
 * One line for each name: `dbp` becomes `subpage/pages/dbpReportException/dbpReportException`,
 * with `exceptionType: 1` beside the fields of the month.
 */
const reportExceptions = Object.entries({ dbp: 1, xl: 2, resp: 3, temp: 4, so: 5, bloodSugar: 6, uricAcid: 9, bloodFat: 10 })
  .map(([name, exceptionType]) => [`subpage/pages/${name}ReportException/${name}ReportException`, { query: { ...month, exceptionType } }])

export default {
  'package-health/pages/calib-guide/index': { empty: true },
  ...Object.fromEntries(reportExceptions),
  'subpage/pages/healthException/healthException': { query: { list: [{ values: '150/95', time: 1781650000 }], dataType: 6, descTitle: '一级高血压', bloodFatType: 0 } },
  'package-health/pages/health-monitor/index': {
    moreQueries: ['dbp', 'so', 'temp', 'resp', 'sugar', 'uric', 'hrv', 'pressure', 'bloodFat', 'ecg', 'sleep', 'arrhythmia', 'osa'].map(tabType => ({ tabType })),
  },
  'package-health-self/pages/monitorExplain/index': { query: { title: '关于HRV', list: [{ title: '1. HRV', type: 'text', content: '心率变异性' }] } },
  'program/pages/historicalEcgInfo/historicalEcgInfo': { query: { type: 4, text: '房颤' } },
  'program/pages/historicalEcgReport/historicalEcgReport': {
    query: { data: { state: '未见异常', hrData: 72, hrvData: null, timeString: '2026-06-16 08:30' } },
    moreQueries: [{ data: { state: '房颤', hrData: 118, timeString: '2026-06-16 08:30' } }],
  },
} satisfies PageLines
