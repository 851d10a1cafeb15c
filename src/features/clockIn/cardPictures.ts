import { RecordType } from '@/domain/vitals/metricCodes'

const names: Record<RecordType, string> = {
  [RecordType.Glucose]: 'sugar',
  [RecordType.BloodPressure]: 'dbp',
  [RecordType.Weight]: 'weight',
  [RecordType.UricAcid]: 'uricacid',
  [RecordType.BloodFat]: 'fat',
  [RecordType.HeartRate]: 'hr',
  [RecordType.Temperature]: 'temp',
  [RecordType.BloodOxygen]: 'so',
  [RecordType.Respiration]: 'resp',
  [RecordType.Diet]: 'eat',
  [RecordType.Sleep]: 'sleep',
  [RecordType.Water]: 'drink_water',
  [RecordType.Exercise]: 'exercise',
  [RecordType.Nutrients]: 'nutruent',
  [RecordType.BowelMovement]: 'defecate',
  [RecordType.BowelCleansing]: 'gutpurge',
}

/** The file behind the card of a clock-in kind. Those that a user has defined share one. */
export const cardPictureOf = (type: number) => `bg_health_${names[type as RecordType] ?? 'customer'}.png`
