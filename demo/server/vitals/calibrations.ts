// The reference readings that people have given for their watches. Nothing is worked out from them: the estimates stay as they are.
import type { Values } from '../data/readings/metrics'
import type { CalibrationRecord } from '@/domain/vitals/calibration'
import { RecordSource } from '@/domain/records/records'
import { FATHER, MOTHER } from '../data/cast'
import { personById } from '../data/people'
import { clockText, dayOf, MINUTE, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { metrics } from '../data/readings/metrics'
import { momentsOn } from '../data/readings/moment'
import { table } from '../state'

/**
 * A metric added here also needs an entry in figuresOf, and one in the routes' TASKS.
 */
export type CalibratedMetric = 'bloodPressure' | 'glucose' | 'uricAcid' | 'bloodFat'

/**
 * One table holds the rows of all people and all four metrics, so a row has to carry its owner and
 * its metric.
 */
interface StoredCalibration extends CalibrationRecord {
  userId: number
  metric: CalibratedMetric
}

/**
 * Seconds are padded, 7 becoming 07, because the routes sort these texts to order rows by time.
 */
export const secondText = (time: number) => `${clockText(time)}:${String(new Date(time).getSeconds()).padStart(2, '0')}`

/**
 * Yields the same field names that a submission stores, so made-up rows and submitted ones can be
 * listed together.
 */
const figuresOf: { [M in CalibratedMetric]: (value: Values[M]) => Partial<CalibrationRecord> } = {
  bloodPressure: ({ systolic, diastolic }) => ({ highDbp: systolic, lowDbp: diastolic }),
  glucose: bloodsugar => ({ bloodsugar }),
  uricAcid: uaValue => ({ uaValue }),
  bloodFat: fats => fats,
}

const { Own, Butler, Device, Administrator, Family } = RecordSource
/**
 * Used in turn, starting over after the last. Where the name is left out, the person's own is
 * filled in.
 */
const UPLOADERS: [RecordSource, name?: string][] = [[Own], [Own], [Family, '陈晓雯'], [Device, 'KS20418837'], [Own], [Butler, '健康管家'], [Administrator, '社区卫生服务站']]
/**
 * Hours are fractions, 6.5 being half past six.
 */
const MEAL_HOURS = [['空腹', 6.5], ['餐前', 11.5], ['餐后', 13.5], ['睡前', 21.5]] as const

/** One every few days, newest first. */
function pastOf<M extends CalibratedMetric>(userId: number, metric: M, count: number) {
  const person = personById(userId)
  return Array.from({ length: count }, (_, index) => {
    // Index 0 lies 2 days back, index 1 lies 6, and index 14 lies 58.
    const day = dayOf(Date.now()) - 2 - index * 4
    // Only glucose goes through the four meal times; the other metrics stay at 6.5.
    const [tag, hour] = MEAL_HOURS[metric === 'glucose' ? index % MEAL_HOURS.length : 0]
    const time = timeOn(day, hour)
    const [upType, upName = person.name] = UPLOADERS[index % UPLOADERS.length]
    const figures = figuresOf[metric](metrics[metric].valueAt(momentsOn(lifeOf(person)!, day)(time)))
    // For other metrics the condition is false, and spreading false adds no tag.
    return { ...figures, ...metric === 'glucose' && { tag }, userId, metric, upType, upName, bpTime: secondText(time), createTime: secondText(time + 12 * MINUTE) }
  })
}

/**
 * Ids are given after joining, so they run from 1 to 25 across both people without repeating.
 */
export const calibrations = table<StoredCalibration>(() => [
  ...pastOf(FATHER, 'bloodPressure', 4),
  ...pastOf(FATHER, 'glucose', 15),
  ...pastOf(FATHER, 'uricAcid', 3),
  ...pastOf(FATHER, 'bloodFat', 1),
  ...pastOf(MOTHER, 'glucose', 2),
].map((row, index) => ({ ...row, id: index + 1 })))
