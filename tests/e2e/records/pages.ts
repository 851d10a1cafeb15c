import type { PageLines } from '~tests/pages'

export default {
  'health/pages/healthManageMain/healthManageMain': {
    query: { bean: [{ type: 2, name: '血压' }] },
    moreQueries: [[1, '血糖'], [3, '体重'], [5, '血脂'], [10, '心率']].map(([type, name]) => ({ bean: [{ type, name }] })),
  },
  'health/pages/dataDetailManagerList/dataDetailManagerList': { query: { type: 10 } },
  'health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList': { query: { type: 1 }, moreQueries: [{ type: 2 }] },
  'program/pages/bloodSugarComparePage/bloodSugarComparePage': { query: { bloodSugarType: 1, userId: 1001, selectDateMode: 3 }, moreQueries: [{ userId: 1001 }] },
  'program/pages/bloodSugarException/bloodSugarException': { query: { timeType: 4, date: 2026, endDate: '', exceptionType: 1, type: 1 } },
  'program/pages/bloodSugarPlanManage/bloodSugarPlanManagePage': { query: { dataType: 1, userId: 1001 }, moreQueries: [{ userId: 1002 }] },
} satisfies PageLines
