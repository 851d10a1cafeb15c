/*
 * Holds, by page path, the queries with which the record pages can be opened: one in `query` and
 * variants in `moreQueries`. It is plain data, and `satisfies` checks its shape at compile time
 * without widening its type.
 */
import type { PageLines } from '~tests/pages'
import { picture } from '~demo/server/pictures/address'

const time = '2026-06-16 08:30:00'
const pressure = { type: 2, value: 142, low: 88, pulse: 70, time, remark: '起床后,服药前', tips: '' }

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
  'health/pages/addBloodManagerNew/addBloodManagerNew': {
    query: { option: 2 },
    moreQueries: [{ option: 1 }, { option: 3, bean: { id: 1, dataValue: '74.5', height: 171, waist: null, time, upType: 3 } }, { option: 1, bean: '{' }],
  },
  'program/pages/addBloodManagerNew/addBloodManagerNew': { query: { option: 3 } },
  'health/pages/sugarAddSuccess/sugarAddSuccess': { query: pressure },
  'program/pages/sugarAddSuccessPorgam/sugarAddSuccessPorgam': { query: { type: 1, value: 11.2, time, remark: '餐后' }, moreQueries: [{ ...pressure, value: 89 }] },
  'health/pages/submitSuccess/submitSuccess': {
    query: { type: 3, weight: 74.5, height: 171, waist: '', hipSize: '', time },
    moreQueries: [
      { type: 18, startTime: '2026-06-15 23:10:00', endTime: '2026-06-16 06:15:00', star: 4 },
      { type: 21, time, foodImageList: [picture('cover', 'pill')], mealExplain: '钙片一粒' },
    ],
  },
} satisfies PageLines
