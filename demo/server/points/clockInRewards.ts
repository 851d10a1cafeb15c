import type { Person } from '../data/people'
import { RecordType } from '@/domain/vitals/metricCodes'
import { customKinds } from '../clockIn/customKinds'
import { rewardOnceADay } from './points'

const POINTS = 10

/** The daily task that a record or clock-in of a kind completes. */
const TASKS: Record<number, { type: number, typeName: string }> = {
  [RecordType.BloodPressure]: { type: 4, typeName: '记录血压' },
  [RecordType.Glucose]: { type: 5, typeName: '记录血糖' },
  [RecordType.Weight]: { type: 6, typeName: '记录体重' },
  [RecordType.BloodFat]: { type: 7, typeName: '记录血脂' },
  [RecordType.UricAcid]: { type: 8, typeName: '记录尿酸' },
  [RecordType.Diet]: { type: 46, typeName: '饮食打卡' },
  [RecordType.Water]: { type: 47, typeName: '饮水打卡' },
  [RecordType.Exercise]: { type: 48, typeName: '运动打卡' },
  [RecordType.Sleep]: { type: 49, typeName: '睡眠打卡' },
  [RecordType.Nutrients]: { type: 50, typeName: '营养素打卡' },
  ...Object.fromEntries(customKinds.map(({ dataType, name }) => [dataType, { type: dataType, typeName: `${name}打卡` }])),
}

/** The day's first of a kind earns points for the user who made it, whomever it is about. */
export function rewardClockIn(user: Person, dataType: number) {
  if (TASKS[dataType])
    rewardOnceADay(user, TASKS[dataType], POINTS)
}
