/*
 * Works out health values for one moment of a person's day: his usual levels or fixed base
 * figures, shifted by weighted strengths such as rest, effort and fever, with noise on top. The
 * entries read the same `Moment`, so a walk that raises the heart rate also raises the steps.
 * `Values` sets the shape of the results, and the table is typed over its keys, so a new metric
 * does not compile without a formula.
 */
import type { Moment } from './moment'
import { drift } from '../random'
import { DAY, MINUTE } from './calendar'

export interface Values {
  heartRate: number
  bloodOxygen: number
  temperature: number
  respiration: number
  bloodPressure: { systolic: number, diastolic: number }
  glucose: number
  uricAcid: number
  bloodFat: { tc: number, tg: number, hdl: number, ldl: number }
  hrv: number
  /** From 1 to 100. */
  stress: number
  pulseRhythm: 'regular' | 'premature' | 'fibrillation'
  /** Those of the ten minutes up to the reading. */
  steps: number
  weight: number
}

export type Metric = keyof Values

const round = (value: number, decimals = 0) => Number(value.toFixed(decimals))
const inDeepSleep = (m: Moment) => m.stage === 'deep' ? 1 : 0

/** For each metric: every how many minutes a watch measures it, and its value at a moment. */
export const metrics: { [M in Metric]: { watchMinutes?: number, valueAt: (m: Moment) => Values[M] } } = {
  heartRate: {
    watchMinutes: 10,
    // With a usual rate of 60, full rest and deep sleep give 60 - 11 - 5 = 44 before noise. Rest
    // also cuts the weight of the noise from 14 to 8, which makes nights steadier than days.
    valueAt: m => round(m.life.usual.heartRate - 11 * m.rest - 5 * inDeepSleep(m) + 3 * m.afternoon + 5 * m.digestion
      + 39 * m.effort + 12 * m.fever + 30 * m.upset + (14 - 6 * m.rest) * m.noise('heartRate')),
  },
  bloodOxygen: {
    watchMinutes: 10,
    valueAt(m) {
      const random = m.random('apnoea')
      // An index of 24 gives a chance of 24 / 120 = 0.2, and a dip of 2 up to the cap of 8. An
      // index of 3 caps the dip at 4.1. Outside the nights the index is 0.
      const dip = random.chance(m.apnoeaIndex / 120) ? random.between(2, Math.min(8, 2 + m.apnoeaIndex * 0.7)) : 0
      return round(97.7 - 1.2 * m.rest - m.fever - dip + 2 * m.noise('bloodOxygen'))
    },
  },
  temperature: {
    watchMinutes: 10,
    valueAt: m => round(36.45 - 0.3 * m.rest + 0.25 * m.afternoon + 0.2 * m.effort + 1.2 * m.fever + 0.25 * m.noise('temperature'), 1),
  },
  respiration: {
    watchMinutes: 10,
    valueAt: m => round(16.5 - 2.5 * m.rest - 1.5 * inDeepSleep(m) + 8 * m.effort + 2 * m.fever + 3 * m.upset + 2.5 * m.noise('respiration')),
  },
  bloodPressure: {
    watchMinutes: 30,
    valueAt(m) {
      // Both pressures move by this one change, the diastolic by 0.45 of it. Full effort alone
      // turns 120/80 into 134/86.
      const change = -12 * m.rest + 7 * m.morning + 3 * m.afternoon + 14 * m.effort + 16 * m.upset + 11 * m.noise('bloodPressure')
      const { systolic, diastolic } = m.life.usual
      return { systolic: round(systolic + change), diastolic: round(diastolic + 0.45 * change + 3 * m.noise('diastolic')) }
    },
  },
  glucose: {
    watchMinutes: 60,
    valueAt: m => round(m.life.usual.glucose - 0.3 * m.rest + m.life.glucoseRise * m.digestion - 0.9 * m.effort + 0.6 * m.noise('glucose'), 1),
  },
  uricAcid: {
    watchMinutes: 10,
    valueAt: m => round(m.life.usual.uricAcid * (1 + 0.11 * m.afterFeast + 0.02 * m.morning - 0.02 * m.afternoon + 0.05 * m.noise('uricAcid'))),
  },
  bloodFat: {
    watchMinutes: 60,
    valueAt(m) {
      // The sums stay unrounded until the return, so the LDL does not pick up the rounding of the
      // others: 5.2 - 1.3 - 1.76 / 2.2 gives 3.1.
      const tc = m.life.usual.tc + 0.35 * m.afterFeast + 0.35 * m.noise('tc')
      const tg = m.life.usual.tg + 0.22 * m.digestion + 0.2 * m.afterFeast + 0.2 * m.noise('tg')
      const hdl = m.life.usual.hdl + 0.1 * m.noise('hdl')
      // LDL is what the other three leave over, as a laboratory works it out.
      return { tc: round(tc, 2), tg: round(tg, 2), hdl: round(hdl, 2), ldl: round(tc - hdl - tg / 2.2, 2) }
    },
  },
  hrv: {
    watchMinutes: 10,
    // The noise is the 'strain' that stress also uses, with the opposite sign, so a strained hour
    // lowers this value while it raises stress.
    valueAt: m => round(m.life.usual.hrv * (1 + 0.4 * m.rest + 0.15 * inDeepSleep(m) - 0.4 * m.effort - 0.2 * m.fever - 0.3 * m.upset - 0.3 * m.noise('strain'))),
  },
  stress: {
    watchMinutes: 10,
    valueAt: m => round(38 - 20 * m.rest + 6 * m.afternoon + 18 * m.effort + 10 * m.fever + 38 * m.upset + 16 * m.noise('strain')),
  },
  pulseRhythm: {
    watchMinutes: 30,
    // Upset reaches 0.8 only within about twelve minutes of its peak, so readings half an hour
    // apart catch an irregular pulse at most once per upset.
    valueAt: m => m.upset < 0.8 ? 'regular' : m.random('rhythm').chance(0.7) ? 'premature' : 'fibrillation',
  },
  steps: {
    watchMinutes: 10,
    valueAt(m) {
      const random = m.random('steps')
      const aboutTheHouse = !m.stage && random.chance(0.55) ? random.between(10, 120) : 0
      // Steps of exercise win, and those about the house fill in only when they round to 0. Any
      // sleep stage, even 'awake', rules the latter out, so a night without exercise shows 0.
      return round(m.exerciseStepsInLast(10 * MINUTE) * random.around(1, 0.06)) || aboutTheHouse
    },
  },
  weight: {
    // Without `watchMinutes` this is no metric of the watch. The slow part is a drift with a
    // period of 30 days, weighted 0.9.
    valueAt: m => round(m.life.usual.weight + 0.9 * drift(30 * DAY, m.life.id, 'weight')(m.time) + 0.3 * m.afterFeast + 0.3 * m.noise('weight'), 1),
  },
}
