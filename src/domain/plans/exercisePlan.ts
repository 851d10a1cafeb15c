// An exercise lesson that a butler has prepared.

/** One set: two planned values and what they came to, as it was typed. */
export interface SportsActionGroup {
  dataValue1: string
  dataValue2: string
  realDataValue1?: string | null
  realDataValue2?: string | null
}

export interface SportsAction {
  name: string
  /** The planned and the real span, as "YYYY-MM-DD HH:mm". */
  time?: string | null
  endTime?: string | null
  realTime?: string | null
  realEndTime?: string | null
  groupList: SportsActionGroup[] | null
}

/** A reading before the lesson. */
export interface SportsReading {
  /** "无" without a grade. */
  message?: string | null
  dataValue?: number | string | null
  /** In seconds. */
  time?: number | null
}

/** 0 not yet sent, 1 waiting for the exercise, 2 running, 3 reported by the user, 4 closed by the butler. */
export const SPORTS_STATUS = { DRAFT: 0, WAITING: 1, RUNNING: 2, REPORTED: 3, CLOSED: 4 } as const

/** By status. */
export const lessonStatusTexts = ['待发送', '待运动', '运动中', '运动完成', '已完成']

type Note = 'beforeStamina' | 'beforeSleep' | 'beforeDiet' | 'beforeWarmUp' | 'beforeMusclePain' | 'beforeStretchArea' | 'beforeTargetMuscle'
type Result = 'sportsWay' | 'sportsStrength' | 'sportsAerobic' | 'duration' | 'distance' | 'speedResistance' | 'calorie' | 'finishTime' | 'evaluationResult'
type WatchReading = 'hrData' | 'soData' | 'respData' | 'tempData' | 'dbpData' | 'sugarData'

export interface SportsPlan extends Record<Note, string>, Partial<Record<Result, string | number | null>> {
  id: number
  planName: string
  status: number
  orgName: string
  createTime: string
  lessonStartTime: string
  lessonNumber: number
  watchData?: Partial<Record<WatchReading, SportsReading>> | null
  actionList: SportsAction[] | null
}

/** A row of the list. */
export interface ExercisePlanItem extends Pick<SportsPlan, 'id' | 'planName' | 'lessonNumber' | 'status' | 'beforeStamina' | 'beforeSleep' | 'sportsWay' | 'sportsStrength'> {
  startTime: string
}
