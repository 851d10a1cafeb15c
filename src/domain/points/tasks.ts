/** Of a task and of a transaction. Record kinds are numbered apart; a number that is not here is a user-defined clock-in kind. */
export enum IntegralTaskType {
  Registration = 1,
  Profile = 2,
  RecordCategory = 3,
  RecordBloodPressure = 4,
  RecordGlucose = 5,
  RecordWeight = 6,
  RecordBloodFat = 7,
  RecordUricAcid = 8,
  CalibrationCategory = 9,
  CalibrateBloodPressure = 10,
  CalibrateGlucose = 11,
  CalibrateBloodFat = 12,
  CalibrateUricAcid = 13,
  HealthClockIn = 14,
  HabitGettingUp = 15,
  HabitWater = 16,
  HabitDiet = 17,
  HabitWalking = 18,
  HabitBreathing = 19,
  HabitSleep = 20,
  SignIn = 21,
  NoticeCategory = 22,
  BloodPressureNotice = 23,
  GlucoseNotice = 24,
  BloodFatNotice = 25,
  UricAcidNotice = 26,
  ReportCategory = 27,
  ShareDayReport = 28,
  ShareWeekReport = 29,
  ShareMonthReport = 30,
  ShareYearReport = 31,
  WearWatch = 32,
  InviteToRegister = 33,
  InviteToWear = 34,
  BuyTongueDiagnosis = 35,
  BuyCancerScreening = 36,
  BuyConsultationCard = 37,
  BuyHealthRights = 38,
  HealthPlan = 42,
  DietClockIn = 46,
  WaterClockIn = 47,
  ExerciseClockIn = 48,
  SleepClockIn = 49,
  NutrientsClockIn = 50,
}

/** One day of a series that brings points day by day. */
export interface SignInDay {
  day: number
  num: number
  /** 1 is signed. */
  status: number
  today?: boolean
}

export interface IntegralTaskItem {
  type: number
  typeName: string
  hasFinish: number
  finishCount: number
  /** How often it is to be done. */
  operNum: number
  /** The days in a row on which it was done. */
  dayIndex: number
  /** The points that it brings. */
  num: number
  info?: string | null
  /** 2 when it runs as a series of days, which `ruleInfoVos` lists. */
  jfType?: number
  ruleInfoVos?: SignInDay[] | null
  itemList?: IntegralTaskItem[] | null
}

/** A group of tasks. */
export interface IntegralTask {
  name: string
  /** 1 when the group is one single task. */
  count: number
  list: IntegralTaskItem[]
}

export function taskTypeModel({ count, list }: IntegralTask) {
  if (count === 1)
    return 'single'
  return list.length === 1 && list[0].itemList ? 'series' : 'grid'
}

/** -1 when no day is signed. */
export const lastSignedIndex = (days: SignInDay[]) => days.map(({ status }) => status).lastIndexOf(1)

export const seriesDaysOf = (task: IntegralTaskItem) => (task.jfType === 2 && task.ruleInfoVos) || []

export function streakText({ type, dayIndex }: IntegralTaskItem, layout: 'single' | 'grid') {
  if (!(dayIndex > 0))
    return ''
  if (layout === 'single')
    return `连续${type === IntegralTaskType.WearWatch ? '佩戴' : '上传'}${dayIndex}天，`
  const isShare = type >= IntegralTaskType.ShareDayReport && type <= IntegralTaskType.ShareYearReport
  return `连续${isShare ? '分享' : '上传'}${dayIndex}天`
}
