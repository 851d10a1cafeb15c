import type { PageLines } from '~tests/pages'

export default {
  'health/pages/healthClockIn/healthClockIn': {
    query: { index: 19 },
    moreQueries: [
      // The other views, and the metrics whose cards differ.
      ...[1, 3, 5, 8, 18, 20, 21, 22, 23, 101].map(index => ({ index })),
      // A member's, without tabs.
      { index: 2, userId: 1002, sex: 2 },
      { index: 18, userId: 1003, sex: 2 },
      { index: 19, userId: 1002, sex: 2 },
    ],
  },
  'health/pages/addCustomeClockIn/index': { query: { type: 101 }, moreQueries: [{ type: 102 }] },
  'health/pages/addNutrientsClockin/addNutrientsClockinPage': { query: { dataType: 21 } },
  'health/pages/addSleepClockin/addSleepClockin': { query: { userId: 1001, date: '2026-06-17' } },
  'health/pages/chooseMealFood/chooseMealFood': { query: { userId: 1001, mealType: 2, date: '2025-12-30' } },
  'health/pages/addMealExplain/addMealExplain': { query: { userId: 1001, mealType: 2, time: '2025-12-30 12:00:00', list: [{ foodId: 100, quantity: 2, foodName: '米饭', imageUrl: '/mobile/static/drawn/avatar/cooked-rice.png', grams: 200, kcal: 232 }] } },
  'health/pages/addMealPhotoClockin/addMealPhotoClockin': { query: { userId: 1001, bean: { id: 1, mealType: 3, score: 4, imageList: ['/mobile/static/camera/laid_table.png'] } } },
  // One picture and no text.
  'health/pages/howToReckon/howToReckon': { empty: true },
  'health/pages/weightCheckIn/weightCheckInPage': { query: { userId: 1001, dataType: 3 }, moreQueries: [{ userId: 1002 }] },
  'health/pages/weightDataTendency/weightDataTendencyPage': { query: { userId: 1001, bodyFatScale: -1 }, moreQueries: [{ userId: 1001, bodyFatScale: 0 }] },
} satisfies PageLines
