// The back end and the routes number the metrics in several ways. Enums keep the compiler from taking one numbering for another.

/** The `dataType` of the monitor's views, and of the pages for abnormal readings and for comparing periods. */
export enum VitalSignType {
  HeartRate = 1,
  BloodOxygen = 2,
  Respiration = 3,
  Temperature = 4,
  Steps = 5,
  BloodPressure = 6,
  Glucose = 7,
  UricAcid = 8,
  BloodFat = 9,
}

/** The `dataType` of a health record or a clock-in. Kinds that a user defines have other codes. */
export enum RecordType {
  Glucose = 1,
  BloodPressure = 2,
  Weight = 3,
  UricAcid = 4,
  BloodFat = 5,
  Diet = 8,
  HeartRate = 10,
  Temperature = 11,
  BloodOxygen = 12,
  Respiration = 13,
  Sleep = 18,
  Water = 19,
  Exercise = 20,
  Nutrients = 21,
  BowelMovement = 22,
  BowelCleansing = 23,
}

/** The `signType` by which the back end is asked for a watch's abnormal readings. */
export enum WatchSignType {
  BloodPressure = 1,
  HeartRate = 2,
  Respiration = 3,
  Temperature = 4,
  BloodOxygen = 5,
  Glucose = 6,
  UricAcid = 9,
  BloodFat = 10,
}

/** Which of the four blood fats a chart of records shows. */
export enum BloodFatIndex { Tc = 0, Tg = 1, Hdl = 2, Ldl = 3 }

/** The same four in the query `bloodFatType`. */
export enum BloodFatType { Tc = 1, Tg = 2, Hdl = 3, Ldl = 4 }

/** The `type` of a request for a period. */
export enum PeriodType { Day = 1, Week = 2, Month = 3, Year = 4 }

/** By the names that the pickers give the periods. */
export const periodTypes = { day: PeriodType.Day, week: PeriodType.Week, month: PeriodType.Month, year: PeriodType.Year }

export const vitalSignUnits: Record<VitalSignType, string> = {
  [VitalSignType.HeartRate]: '次/分',
  [VitalSignType.BloodOxygen]: '%',
  [VitalSignType.Respiration]: '次/分',
  [VitalSignType.Temperature]: '℃',
  [VitalSignType.Steps]: '步',
  [VitalSignType.BloodPressure]: 'mmHg',
  [VitalSignType.Glucose]: 'mmol/L',
  [VitalSignType.UricAcid]: 'μmol/L',
  [VitalSignType.BloodFat]: 'mmol/L',
}
