/*
 * Tests the plans through the client's ApiModel, with the demo data of the family and a newcomer.
 * Each test begins signed in as FATHER at a fixed time, then changes the user or moves the clock
 * where it needs another person or day.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { PlanType } from '@/domain/plans/plans'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER, MOTHER, newPerson, people, personById, UNCLE } from '../data/people'
import { newestReading } from '../data/readings'
import { DAY } from '../data/readings/calendar'
import { buyPlan } from './planTable'

const askPlans = async () => (await ApiModel.programNet.getDeafultPlanList({})).data!
const askSleepPlan = async () => (await ApiModel.programNet.getSugarPlanList({ proType: PlanType.Sleep })).data

/**
 * Adds a person whose weight of 75 is the initWeight that the weight plan test expects later.
 */
function signInAsNewcomer() {
  const newcomer = newPerson({ id: 2000, phone: '13900000000', name: '新用户', sex: '1', birthday: '1960-01-01', weight: 75 })
  people.push(newcomer)
  signInAs(newcomer.id)
  return newcomer
}

beforeEach(() => {
  // Only Date is faked, so real timers still run and awaited calls can finish. The time 13:30 lies
  // after lunch and before dinner, which fits the diet figures expected in the first test.
  vi.useFakeTimers({ now: Date.parse('2026-05-12T13:30+08:00'), toFake: ['Date'] })
  signInAs(FATHER)
})

it('shows the same figures as the tiles of the health tab', async () => {
  const [weight, glucose, sleep, diet] = await askPlans()
  const { data: tiles } = await ApiModel.health.GetHealthMainInfo({ id: '' })
  expect(weight.weight).toBe(newestReading(personById(FATHER), 'weight')!.value)
  // Compared with toBeCloseTo because subtracting decimals can leave a tiny rounding error.
  expect(weight.completeWeight).toBeCloseTo(weight.initWeight! - weight.weight!)
  expect(glucose.bloodSugarPlanVo).toMatchObject({ dataValue: tiles.bloodSugarData!.bloodsugar, remark: '餐后' })
  expect(sleep.deepSleepMinute! + sleep.lightSleepMinute! + sleep.remSleepMinute!).toBe(tiles.sleepData!.sleep)
  expect(diet.homeManagementDayVo).toMatchObject({ completedCount: 2, lunchCompleted: true, dinnerCompleted: false, accumulatedDays: 16 })
})

it('gives four plans to each of the family, however little he measures, and none to a newcomer', async () => {
  for (const id of [MOTHER, DAUGHTER, UNCLE]) {
    signInAs(id)
    // The set drops repeated types, so a size of 4 proves four different plans and not just four
    // rows.
    expect(new Set((await askPlans()).map(plan => plan.type)).size).toBe(4)
  }
  signInAsNewcomer()
  expect([await askPlans(), await askSleepPlan()]).toEqual([[], null])
})

it('shows a newcomer the first weight plan that he begins, and the next one after its end', async () => {
  const newcomer = signInAsNewcomer()
  // Takes the three steps in the order they depend on: creating gives the planId, which is then
  // bought and at last opened with a start date.
  async function begin(targetWeight: number, startTime: string) {
    const { data: { id: planId } } = await ApiModel.programNet.createWeightProgramme({ serviceId: 101, targetWeight, targetCycle: 90 })
    buyPlan(newcomer, planId)
    await ApiModel.program.openPlanAgreement({ planId, startTime })
  }
  await begin(62, '2026-05-12')
  await begin(61, '2026-05-12')
  // Both plans start on the same day, yet only the first one begun, with target 62, is shown.
  expect(await askPlans()).toMatchObject([{ status: 1, currentDay: 1, initWeight: 75, weight: 75, targetWeight: 62 }])
  // A cycle of 90 days from 12 May covers day 1 to 9 August, so on 10 August both earlier plans
  // have run out and the third is on its day 1.
  vi.setSystemTime(Date.now() + 90 * DAY)
  await begin(60, '2026-08-10')
  expect(await askPlans()).toMatchObject([{ status: 1, currentDay: 1, targetWeight: 60 }])
})

it('keeps the last sleep evaluation of the day, for that day and that person', async () => {
  // The second call must replace the first, so the score of 3 is what comes back.
  await ApiModel.program.saveSleepEvaluation({ score: 2, description: '醒了两次' })
  await ApiModel.program.saveSleepEvaluation({ score: 3, description: '醒了一次' })
  expect(await askSleepPlan()).toMatchObject({ sleepEvaluationStatus: 1, sleepEvaluatScore: 3, sleepEvaluatDescription: '醒了一次' })

  signInAs(MOTHER)
  expect((await askSleepPlan())!.sleepEvaluationStatus).toBe(0)
  signInAs(FATHER)
  vi.setSystemTime(Date.now() + DAY)
  // A day later the same person has no evaluation again, since the stored one belongs to the day
  // before.
  expect((await askSleepPlan())!.sleepEvaluationStatus).toBe(0)
})
