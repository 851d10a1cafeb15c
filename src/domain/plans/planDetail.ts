import type { SignService } from '../services/signService'
import type { PlanType } from './plans'
import type { ProgrammeDimension } from './programme'

export interface PlanDay {
  /** "YYYY-MM-DD", or "第1天" while the plan has not been opened. */
  day: string
  week: string
  disabled?: boolean | null
}

interface PlanProgramme {
  programmeName: string
  proType: PlanType
  bmi?: number | string | null
  /** The blocks of the day that was asked for. */
  dimensions?: ProgrammeDimension[] | null
  userName: string
  phone: string
  /** "1" man. */
  sex: string
  age?: number | null
  avatarUrl?: string | null
}

/** A plan as it is seen on one of its days. Weights are kg. */
export interface WeightPlanDetail {
  programmeInfo: PlanProgramme
  initWeight?: number | null
  targetWeight?: number | null
  /** In days. */
  targetCycle?: number | null
  days: number
  dayList: PlanDay[] | null
  /** Empty until the plan has been opened. */
  startTime?: string | null
  /** The package that the plan came with. */
  signServiceInfo?: SignService | null
}

/** A row of the user's plans of one kind. */
export interface PlanRow {
  id: number
  serviceName: string
  validityDate: string
  imageUrl?: string | null
  /** 0 not started, 1 running, 2 over. */
  status: number
}

/** A notice of the back end's dictionary. */
export interface PlanNotice {
  /** HTML. */
  content?: string | null
  /** Of the cleansing notice: it has to be read before a plan starts. */
  appShow?: number | boolean | null
}

export const PLAN_NOTICE = { PLAN: 309, CLEANSING: 310 } as const
