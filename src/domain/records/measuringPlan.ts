import { WEEKDAYS } from '@/domain/vitals/periodSlots'

/** "08:00", or empty while none is chosen. Whatever else the back end keeps in a row travels back with it. */
export interface PlanTime {
  time: string
}

export enum PlanDayStatus { NotSet = 0, NotDone = 1, Done = 2 }

export interface PlanWeekday {
  /** A key of `planWeekdays`. */
  week: string
  status: PlanDayStatus
}

/** When the user means to measure his blood pressure each week. */
export interface BpPlanSettings {
  /** Keys of `planWeekdays`, joined by ",". */
  weeks: string
  times: PlanTime[]
  /** Whether the back end sends reminders. */
  isOpen: 0 | 1
}

export interface BpMeasuringPlan extends BpPlanSettings {
  /** How the current week stands. */
  dateList?: PlanWeekday[] | null
}

export const planWeekdays = WEEKDAYS.map((name, index) => ({ key: String(index + 1), name }))

export const MOST_PLAN_TIMES = 5
