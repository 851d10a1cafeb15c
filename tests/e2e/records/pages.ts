import type { PageLines } from '~tests/pages'

export default {
  'health/pages/healthManageMain/healthManageMain': {
    query: { bean: [{ type: 2, name: '血压' }] },
    moreQueries: [[1, '血糖'], [3, '体重'], [5, '血脂'], [10, '心率']].map(([type, name]) => ({ bean: [{ type, name }] })),
  },
  'health/pages/dataDetailManagerList/dataDetailManagerList': { query: { type: 10 } },
  'health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList': { query: { type: 1 }, moreQueries: [{ type: 2 }] },
} satisfies PageLines
