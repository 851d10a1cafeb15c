/*
 * Runs the body-fat report through the client's API calls, signed in as one member of the family
 * after another. The first test saves a full measurement, then reads it back as a health record,
 * as a report and again after a correction. The second saves a weight without a body-fat rate and
 * reads its report as two other people.
 */
import type { PbfInterpretation } from '@/domain/scale/bodyFatReport'
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { signInAs } from '~tests/unit/session'
import { FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { plansOf } from '../plans/plans'
import { bodyCompositionOf } from './bodyComposition'

/**
 * In seconds, which the save route multiplies by 1000.
 */
const timestamp = Math.floor(Date.now() / 1000)
/**
 * Has no `pbf`, so saved as it stands it yields a record without body composition.
 */
const weighed = { userId: FATHER, timestamp, weight: 73.4, bmi: 25.1 }

/**
 * The interpretation arrives as a JSON string inside the answer. Spreading it beside the other
 * fields lets a test match both in one object.
 */
async function reportOf(id: number) {
  const { data } = await ApiModel.programNet.getPdfInfo({ id })
  return { ...data!, ...JSON.parse(data!.interpretInfo!) as PbfInterpretation }
}

it('makes one record and its report of a measurement, and keeps both through a correction of the waist', async () => {
  signInAs(FATHER)
  const body = bodyCompositionOf({ weight: 73.4, height: 171, age: 68, isMan: true, impedance: 540 })
  const { data: pbfId } = await ApiModel.device.SaveBodyFatRecord({
    ...weighed,
    ...{ pbf: body.bodyFat, muscle: body.skeletalMuscleRate, bone: body.bone, water: body.water, protein: body.protein, subcutaneousFat: body.subcutaneousFat },
    ...{ muscleMass: body.muscleMass, ffm: body.fatFreeWeight, basalMetabolism: body.bmr, bodyAge: body.bodyAge, bodyScore: body.score, visceralFatLevel: body.visceralFat },
  })
  // A function, since the record is read again after the correction.
  const newest = async () => (await ApiModel.main.getHealthDataList({ userId: FATHER, dataType: RecordType.Weight, pageNum: 1, pageSize: 1 })).data.records[0]
  const record = await newest()
  expect(record).toMatchObject({ pbfId, dataValue: '73.4', bodyFat: body.bodyFat, upType: RecordSource.Device })
  expect(plansOf(personById(FATHER))[0]).toMatchObject({ weight: 73.4 })

  const report = await reportOf(pbfId)
  expect(report).toMatchObject({ id: record.id, weight: 73.4, pbf: body.bodyFat, userName: '陈建国' })
  expect(report.labelList!.map(({ label }) => label)).toEqual(expect.arrayContaining(['BMI', '体脂率', '肌肉量', '骨量']))

  // The correction is sent as `Own`, yet the record must stay `Device`, because a report is found
  // only for records of that source.
  await ApiModel.main.modifyHealthData({ id: record.id, dataType: RecordType.Weight, dataValue: '73.4', time: record.time, height: '171', waist: '88', upType: RecordSource.Own })
  expect(await newest()).toMatchObject({ pbfId, waist: 88, upType: RecordSource.Device })
})

it('has the BMI alone for a weight without body-fat rate, and shows a report to the family only', async () => {
  signInAs(FATHER)
  const { data: id } = await ApiModel.device.SaveBodyFatRecord(weighed)
  signInAs(MOTHER)
  // `toMatchObject` compares the length of arrays too, so the list of one proves that no other
  // index is there.
  expect(await reportOf(id)).toMatchObject({ bmi: 25.1, labelList: [{ label: 'BMI', labelLevelName: '偏胖' }] })
  signInAs(UNCLE)
  await expect(reportOf(id)).rejects.toMatchObject({ data: { msg: '无权查看该用户的数据' } })
})
