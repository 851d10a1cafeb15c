import { expect, it } from 'vitest'
import { clockInsToday, compliancePercentOf, dietStatisticsOf, sleepEvaluationFrom, sleepScoreOf } from './plans'

it.each([
  [{ score: null, sleepScore: 72, planScore: 10 }, 72],
  [{ score: '', sleepScore: 72 }, 0],
  [{ completion: '130' }, 100],
  [{ planScore: -5 }, 0],
  [{ score: '良好' }, 0],
])('reads the sleep score of %j as %d', (plan, score) => {
  expect(sleepScoreOf(plan)).toBe(score)
})

it('turns shares into whole percents', () => {
  expect([{ complianceRate: 0.857 }, { complianceRate: '无' }, null].map(data => compliancePercentOf({ bloodSugarChartsData: data }))).toEqual([86, 0, 0])
  expect(clockInsToday({ completedCount: 2.7, totalCount: 4.2 })).toEqual({ done: 2, due: 4, percent: 50 })
  expect(clockInsToday({ completedCount: 2 })).toEqual({ done: 2, due: 0, percent: 0 })
})

it('takes each rate of a diet plan from the first of its names that has a value', () => {
  const values = (day: object) => dietStatisticsOf(day).map(({ value }) => value)
  expect(values({ accumulatedDays: 0, averageRate: '', avgRate: 80, highestRate: 87.456, minRate: 0, lowestRate: 9 })).toEqual([0, '80.00', '87.46', '0.00'])
  expect(values({ averageRate: '无', avgRate: 80, maxRate: null })).toEqual(['--', '--', '--', '--'])
})

it.each([
  [{}, 4, ''],
  [{ sleepEvaluatScore: 0, score: 2, sleepEvaluatDescription: 0, remark: '困' }, 4, ''],
  [{ score: 2.5, remark: ' 腰酸 ' }, 3, '腰酸'],
  [{ score: 9, remark: '0' }, 5, ''],
  [{ score: -1 }, 1, ''],
  [{ score: '好' }, 4, ''],
])('starts the sleep evaluation from %j', (prefill, score, remark) => {
  expect(sleepEvaluationFrom(prefill)).toEqual({ score, remark })
})
