/*
 * Turns the cloud's answer on a teenager's weighing into the app's report. Most values are only
 * renamed; the muscle mass is rounded to two places, the two analyses get their keys converted,
 * and the standards are gathered from `range_analysis` by way of the table of names.
 */
import type { TeenagerReport } from './records'
import { roundTo } from '../vocabulary/numbers'
import { convertKeyCase } from '../vocabulary/records'

/** By the cloud's name of a value: the report's name of its standard. */
const STANDARDS = {
  weight: 'weightStandValue',
  bodyfat: 'bodyfatStandValue',
  fat: 'bodyfatMassStandValue',
  muscle: 'muscleStandValue',
  water: 'waterMassStandValue',
  protein: 'proteinMassStandValue',
  bone: 'boneStandValue',
  bmi: 'bmiStandValue',
  fat_free_weight: 'lbmStandValue',
  sinew: 'muscleMassStandValue',
}

/**
 * `stature` comes from the caller, not from the answer. `range_analysis` must have an entry for
 * each name in `STANDARDS`, or reading `std_value` throws and there is no report.
 */
export function teenagerReportOf(answer: Record<string, any>, stature?: number): TeenagerReport {
  const { timestamp, birthday, gender, height, weight, bmi, bodyfat, muscle, bone, bmr, obesity } = answer
  return {
    time: timestamp,
    birthday,
    gender,
    height,
    stature,
    weight,
    bmi,
    bodyfat,
    muscle,
    bone,
    bmr,
    obesity,
    bodyShape: answer.body_shape,
    score: answer.health_score,
    bodyfatMass: answer.fat,
    waterMass: answer.water,
    proteinMass: answer.protein,
    lbm: answer.fat_free_weight,
    muscleMass: roundTo(Number(answer.sinew), 2),
    heightAnalysis: convertKeyCase(answer.height_analysis),
    weightAnalysis: convertKeyCase(answer.weight_analysis),
    standValue: Object.fromEntries(Object.entries(STANDARDS).map(([name, standard]) => [standard, answer.range_analysis[name].std_value])),
  }
}
