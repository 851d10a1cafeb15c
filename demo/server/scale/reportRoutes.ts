/*
 * Saves a measurement from a scale as a weight record and builds the report from that record
 * whenever it is asked for. Nothing of the report is stored by itself, so a later change to the
 * record shows in the next report. Saving checks the figures first, then rewards the clock-in and
 * adds the record; its id is what the report route takes.
 */
import type { Routes } from '../endpoint'
import type { BodyComposition } from './bodyComposition'
import type { BodyFatMeasurement } from '@/domain/scale/bodyFatMeasurement'
import type { PbfInfo } from '@/domain/scale/bodyFatReport'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { profileOf } from '../data/people'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { rewardClockIn } from '../points/clockInRewards'
import { timeText } from '../records/recordAnswer'
import { addRecord, ownerIdOf, recordsOf } from '../records/records'
import { bmiOf } from './bodyComposition'
import { interpretationOf } from './bodyReport'

/**
 * Zero passes as a figure; undefined, NaN, an infinity or a number sent as text is refused.
 */
const figure = (value: number | undefined) => typeof value === 'number' && Number.isFinite(value) ? value : refuse('测量数据不完整')

/** None without a body-fat rate: the scale has then measured no impedance. */
function bodyOf(sent: BodyFatMeasurement): BodyComposition | undefined {
  // A rate of 0 counts as none. With a rate, all the other figures are required, and a single
  // missing one refuses the whole measurement. The order of the keys matters to the weight trend,
  // which picks values by position.
  return sent.pbf
    ? {
        weight: figure(sent.weight),
        bmi: figure(sent.bmi),
        bodyFat: figure(sent.pbf),
        water: figure(sent.water),
        skeletalMuscleRate: figure(sent.muscle),
        bmr: figure(sent.basalMetabolism),
        muscleMass: figure(sent.muscleMass),
        bodyAge: figure(sent.bodyAge),
        visceralFat: figure(sent.visceralFatLevel),
        protein: figure(sent.protein),
        bone: figure(sent.bone),
        subcutaneousFat: figure(sent.subcutaneousFat),
        score: figure(sent.bodyScore),
        fatFreeWeight: figure(sent.ffm),
      }
    : undefined
}

/** A report and the record of its weight are one row of the health records, and have one id. */
export const bodyFatReports: Routes = {
  'POST customer/device/savePbfRecord': ({ user, params, refusesWeighings }) => {
    if (refusesWeighings)
      refuse('保存失败，请稍后再试')
    const sent = params as BodyFatMeasurement
    const person = personShown(user, sent.userId)
    // Built before the reward and the saving, so a missing figure or height leaves neither behind.
    // The scale's time is in seconds: 1700000000 is kept as 1700000000000.
    const record = {
      metric: 'weight' as const,
      value: figure(sent.weight),
      time: figure(sent.timestamp) * 1000,
      createdAt: Date.now(),
      source: RecordSource.Device,
      height: person.height ?? refuse('请先填写身高'),
      body: bodyOf(sent),
    }
    // The reward goes to whoever is signed in, the record to the person weighed, who may be
    // someone else.
    rewardClockIn(user, RecordType.Weight)
    return addRecord(person, record).id
  },

  'GET customer/device/findPbfInfo': ({ user, params }): PbfInfo => {
    // The id alone leads to the owner, and the right to see this owner is checked before the
    // record is read.
    const owner = personShown(user, ownerIdOf(Number(params.id)))
    // Weights entered by hand share the same ids but have no report, hence the check of the
    // source.
    const record = recordsOf(owner, 'weight').find(({ id, source }) => id === Number(params.id) && source === RecordSource.Device) ?? refuse('该报告不存在')
    const { name: userName, phone, sex, age, avatarUrl, watchType, deviceType } = profileOf(owner)
    const { id, value: weight, time, height, waist, hipSize, body } = record
    // The BMI is worked out from the stored weight and height, not taken from what the scale sent.
    // Without a body composition `pbf`, `muscle` and `bone` are undefined and drop out of the
    // JSON.
    return {
      ...{ userId: owner.id, userName, phone, sex, age, avatarUrl, watchType, deviceType },
      ...{ id, upType: RecordSource.Device, time: timeText(time), unit: 'kg' },
      ...{ weight, height, waist, hipSize, bmi: bmiOf(weight, height!), pbf: body?.bodyFat, muscle: body?.skeletalMuscleRate, bone: body?.bone },
      interpretInfo: JSON.stringify(interpretationOf(owner, record)),
    }
  },
}
