import type { PageLines } from '~tests/pages'

export default {
  'package-health/pages/calib-guide/index': { empty: true },
  'package-health/pages/health-monitor/index': {
    moreQueries: ['dbp', 'so', 'temp', 'resp', 'sugar', 'uric', 'hrv', 'pressure', 'bloodFat', 'ecg'].map(tabType => ({ tabType })),
  },
  'package-health-self/pages/monitorExplain/index': { query: { title: '关于HRV', list: [{ title: '1. HRV', type: 'text', content: '心率变异性' }] } },
  'program/pages/historicalEcgInfo/historicalEcgInfo': { query: { type: 4, text: '房颤' } },
  'program/pages/historicalEcgReport/historicalEcgReport': {
    query: { data: { state: '未见异常', hrData: 72, hrvData: null, timeString: '2026-06-16 08:30' } },
    moreQueries: [{ data: { state: '房颤', hrData: 118, timeString: '2026-06-16 08:30' } }],
  },
} satisfies PageLines
