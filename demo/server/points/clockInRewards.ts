import type { Person } from '../data/people'
import { RecordType } from '@/domain/vitals/metricCodes'
import { customKinds } from '../clockIn/customKinds'
import { completeTask } from './tasks'

/** The daily task that a record or clock-in of a kind completes. */
const TASKS: Record<number, number> = {
  [RecordType.BloodPressure]: 4,
  [RecordType.Glucose]: 5,
  [RecordType.Weight]: 6,
  [RecordType.BloodFat]: 7,
  [RecordType.UricAcid]: 8,
  [RecordType.Diet]: 46,
  [RecordType.Water]: 47,
  [RecordType.Exercise]: 48,
  [RecordType.Sleep]: 49,
  [RecordType.Nutrients]: 50,
  ...Object.fromEntries(customKinds.map(({ dataType }) => [dataType, dataType])),
}

/** The day's first of a kind earns points for the user who made it, whomever it is about. */
export function rewardClockIn(user: Person, dataType: number) {
  if (TASKS[dataType])
    completeTask(user, TASKS[dataType])
}
