import type { PageLines } from '~tests/pages'

const night = { userId: 1001, date: '2026-06-17' }

export default {
  'package-health-self/pages/sleepMonitor/osaExplain': { query: { descType: 1 }, moreQueries: [{ descType: 2 }] },
  'package-health-self/pages/sleepMonitor/sleepMonitor': { query: { userId: 1002 } },
  'package-health-self/pages/sleepMonitor/sleepRiskAnalysis': { query: night },
  'package-health-self/pages/sleepMonitor/sleepTrend': { query: night },
} satisfies PageLines
