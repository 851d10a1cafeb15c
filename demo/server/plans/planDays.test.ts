import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { MealType } from '@/domain/clockIn/meals'
import { DimensionType } from '@/domain/plans/programme'
import { RecordSource } from '@/domain/records/records'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '../data/people'

const { main, program, programNet, setting } = ApiModel

it('has tasks on today\'s day of each card, of every kind, and none on one day', async () => {
  signInAs(FATHER)
  const blocks = []
  for (const { id, currentDay, programmeName } of (await programNet.getDeafultPlanList({})).data!) {
    const { data } = await program.getWeightPlanDetail({ planId: id!, dayIndex: currentDay! })
    expect([data!.dayList![currentDay! - 1].day, data!.programmeInfo.programmeName]).toEqual(['2026-06-17', programmeName])
    expect(data!.programmeInfo.dimensions).not.toEqual([])
    blocks.push(...data!.programmeInfo.dimensions!)
  }
  expect(new Set(blocks.map(block => block.dimensionType))).toEqual(new Set([1, 2, 3, 4, 5, 6]))
  expect(new Set(blocks.map(block => block.recType).filter(Boolean))).toEqual(new Set([1, 2, 3]))
  const glucose = (await programNet.getDeafultPlanList({})).data![1]
  expect((await program.getWeightPlanDetail({ planId: glucose.id!, dayIndex: 10 })).data!.programmeInfo.dimensions).toEqual([])
})

it('marks a meal as done once it is written down, on its day alone', async () => {
  signInAs(FATHER)
  const [{ id: planId, currentDay }] = (await programNet.getDeafultPlanList({})).data!
  const dinnerOn = async (dayIndex: number) => {
    const diet = (await program.getWeightPlanDetail({ planId: planId!, dayIndex })).data!.programmeInfo.dimensions!.find(block => block.dimensionType === DimensionType.Diet)!
    return diet.dimensionItems!.find(({ mealType }) => mealType === '晚餐')!.clockInStatus
  }
  expect([await dinnerOn(currentDay! - 1), await dinnerOn(currentDay!)]).toEqual([1, 0])
  await main.addHealthFood({ userId: FATHER, upType: RecordSource.Own, mealType: MealType.Dinner, mealExplain: '', score: 4, time: '2026-06-17 14:50:00' })
  expect(await dinnerOn(currentDay!)).toBe(1)
})

it('shows plans, programmes, lessons and reports to the family only', async () => {
  signInAs(UNCLE)
  const refusal = { data: { msg: '无权查看该用户的数据' } }
  await expect(program.getWeightPlanDetail({ planId: FATHER * 1000 + 1, dayIndex: 1 })).rejects.toMatchObject(refusal)
  await expect(programNet.getUserHealthReportDetail({ id: 1 })).rejects.toMatchObject(refusal)
  await expect(main.getprofessionalDetail({ id: 1 })).rejects.toMatchObject(refusal)
  await expect(setting.findSportsPlanDetail({ id: 1 })).rejects.toMatchObject(refusal)
  await expect(programNet.getDiseaseReportDetail({ id: 1 })).rejects.toMatchObject(refusal)
  signInAs(MOTHER)
  expect((await main.getprofessionalDetail({ id: 1 })).data!.projectList).toHaveLength(3)
})

it('draws a service plan from the owner\'s records', async () => {
  signInAs(FATHER)
  const week = { type: 2, date: '2026-06-15', endDate: '2026-06-21' }
  for (const [dataType, field] of [[2, 'high'], [1, 'dataValue'], [4, 'dataValue'], [5, 'avgTc'], [3, 'bmi']] as const) {
    const { data } = await main.getexecuteDataTrendList({ id: 1, dataType, type: 3, date: '2026-06', endDate: '' })
    expect(data!.model!.every(point => typeof point[field] === 'number') && data!.model!.length > 0, `kind ${dataType}`).toBe(true)
  }
  expect((await main.getexecuteDataTrendList({ id: 1, dataType: 2, ...week })).data!.model!.length).toBeGreaterThan(0)
})

it('takes only the actual values of a running lesson, and closes it by itself', async () => {
  signInAs(FATHER)
  const lessons = (await main.getsportsList({ userId: FATHER, userType: 1, pageNum: 1, pageSize: 10 })).data!
  expect(lessons.map(({ status }) => status).slice(0, 5)).toEqual([0, 1, 2, 3, 4])
  const { id } = lessons[2]
  const plan = (await setting.findSportsPlanDetail({ id })).data!
  expect(plan.actionList![0].groupList).toHaveLength(11)
  plan.actionList![0].groupList![0].realDataValue1 = '8次'
  await setting.updateSportsPlan({ ...plan, planName: '别的名字', waitSend: 3 })
  expect(plan.watchData!.hrData!.time! * 1000).toBeLessThanOrEqual(Date.parse('2026-06-17T09:00+08:00'))
  const stored = (await setting.findSportsPlanDetail({ id })).data!
  expect([stored.status, stored.planName, stored.actionList![0].groupList![0].realDataValue1]).toEqual([3, '力量与平衡训练', '8次'])
})

it('grades the four lipids, and has the programme switched off for the daughter', async () => {
  signInAs(FATHER)
  const assess = async (tc: string, hdl: string) => {
    const { data: id } = await programNet.submitBooldFatDisease({ type: 1, realName: '陈建国', sex: 1, age: '68', phone: '13800000001', checkTime: '2026-06-16 08:00:00', dataValue: JSON.stringify({ tc, tg: '1.2', hdl, ldl: '3.0' }) })
    const { data: report } = await programNet.getDiseaseReportDetail({ id })
    return [report!.result, report!.statusList!.filter(({ status }) => status === 1).length]
  }
  expect([await assess('5.1', '1.2'), await assess('5.3', '1.2'), await assess('5.3', '0.9')]).toEqual([[0, 0], [1, 1], [1, 2]])
  signInAs(DAUGHTER)
  expect((await programNet.getDiseaseStatus({ type: 1 })).data).toEqual({ status: 0 })
})
