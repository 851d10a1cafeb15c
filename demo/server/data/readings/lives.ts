import type { Metric } from './metrics'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '../cast'

/** What makes one person's readings his own. It stands apart from the profile, so that editing that rewrites no past. */
export interface Life {
  id: number
  /** Those of one home eat together and take their evening walk together. */
  home: string
  wearsWatch: boolean
  /** The report days on which the watch stayed in the drawer, counted back from the demo's start. */
  daysWithoutWatch?: number[]
  /** What the person has measured by hand or with a meter, and every how many days. */
  byHand: Partial<Record<Metric, number>>
  /** The share of days on which meals and exercise are written down. */
  diligence: number
  /** Hours of the day. */
  bedtime: number
  rising: number
  /** 1 is sound sleep; less has less deep sleep and wakes more often. */
  sleepDepth: number
  /** Pauses of breath in an hour of sleep. */
  apnoeaIndex: number
  /** How far an ordinary meal raises the glucose. */
  glucoseRise: number
  /** The values at rest, before breakfast. */
  usual: Record<'heartRate' | 'hrv' | 'systolic' | 'diastolic' | 'glucose' | 'uricAcid' | 'tc' | 'tg' | 'hdl' | 'weight', number>
}

const lives: Life[] = [
  // Blood pressure, uric acid and blood fat a little high, and he snores.
  {
    id: FATHER,
    home: 'parents',
    wearsWatch: true,
    daysWithoutWatch: [76, 118, 119, 207, 291, 292, 293],
    byHand: { weight: 2, bloodPressure: 1, glucose: 1, heartRate: 2, temperature: 7, bloodOxygen: 5, respiration: 7, uricAcid: 5, bloodFat: 7 },
    diligence: 1,
    bedtime: 22.3,
    rising: 5.9,
    sleepDepth: 1,
    apnoeaIndex: 6,
    glucoseRise: 2,
    usual: { heartRate: 68, hrv: 34, systolic: 135, diastolic: 83, glucose: 5.3, uricAcid: 416, tc: 4.95, tg: 1.55, hdl: 1.06, weight: 74.5 },
  },
  // Glucose on the border, and a light sleeper.
  {
    id: MOTHER,
    home: 'parents',
    wearsWatch: true,
    daysWithoutWatch: [82, 118, 119, 240, 322],
    byHand: { weight: 3, glucose: 1 },
    diligence: 1,
    bedtime: 22.8,
    rising: 5.8,
    sleepDepth: 0.6,
    apnoeaIndex: 2,
    glucoseRise: 3.6,
    usual: { heartRate: 73, hrv: 38, systolic: 120, diastolic: 75, glucose: 6.3, uricAcid: 295, tc: 4.9, tg: 1.3, hdl: 1.45, weight: 58.2 },
  },
  {
    id: DAUGHTER,
    home: 'daughter',
    wearsWatch: false,
    byHand: { weight: 3, bloodPressure: 7, heartRate: 7, temperature: 14, bloodOxygen: 14, glucose: 14, uricAcid: 28, bloodFat: 28 },
    diligence: 0.4,
    bedtime: 23.4,
    rising: 6.4,
    sleepDepth: 1,
    apnoeaIndex: 1,
    glucoseRise: 1.6,
    usual: { heartRate: 67, hrv: 55, systolic: 108, diastolic: 69, glucose: 4.8, uricAcid: 260, tc: 4.2, tg: 0.9, hdl: 1.6, weight: 55.6 },
  },
  {
    id: UNCLE,
    home: 'uncle',
    wearsWatch: false,
    byHand: { weight: 14, bloodPressure: 7, heartRate: 7, glucose: 28 },
    diligence: 0.1,
    bedtime: 22.5,
    rising: 6.2,
    sleepDepth: 0.9,
    apnoeaIndex: 3,
    glucoseRise: 2,
    usual: { heartRate: 72, hrv: 36, systolic: 125, diastolic: 79, glucose: 5.4, uricAcid: 360, tc: 4.7, tg: 1.4, hdl: 1.2, weight: 69 },
  },
]

/** Someone who has only just registered has none. */
export const lifeOf = (person: { id: number }) => lives.find(life => life.id === person.id)
