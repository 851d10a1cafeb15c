import type { PageLines } from '~tests/pages'

export default {
  'health/pages/addCustomeClockIn/index': { query: { type: 101 }, moreQueries: [{ type: 102 }] },
  'health/pages/addNutrientsClockin/addNutrientsClockinPage': { query: { dataType: 21 } },
  'health/pages/healthClockIn/healthClockIn': {
    query: { index: 19 },
    moreQueries: [
      { index: 21 },
      { index: 101 },
      { index: 19, userId: 1002, sex: 2 },
    ],
  },
} satisfies PageLines
