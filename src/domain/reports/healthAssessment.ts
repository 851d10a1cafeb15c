// What a report says of one person over one period. Any record or list of it may be missing.
import type { ReportHealthAdvice } from './healthAdvice'

/** One of the four marks around the assessment's ring. */
export interface AssessmentTag {
  label?: string
  text?: string
  color?: string
  /** "organ", "sleep", "step" or "indicator": the part of the report that it leads to. */
  type?: string
}

/** A day, or a month of a year. The status is -2 where nothing was recorded. */
export interface TrendPoint {
  status?: number | null
  result?: number | null
  date?: string | null
  createTime?: string
}

export interface HealthyTrend {
  points?: TrendPoint[] | null
  /** Numbers of days. */
  healthy?: number
  subHealthy?: number
  disease?: number
  dataInsufficient?: number
  building?: number
}

export interface Assessment {
  /** A `HealthStatusCode`. */
  status?: number | null
  /** 0 to 5 stars. */
  healthScore?: number | null
  tags?: AssessmentTag[] | null
  analysisSummary?: string | null
  avatarUrl?: string | null
  explainText?: string | null
  /** Only for a period of several days. */
  healthyTrend?: HealthyTrend | null
}

export interface OrganAssessment {
  /** 0 (the heart) to 11 (the spleen), in the order of the organ clock. */
  organCode: number
  status?: number | null
  points?: TrendPoint[] | null
}

export interface OrganFunctionAnalysis {
  organs?: OrganAssessment[] | null
  /** Rich text. */
  focusNote?: string | null
  focusOrganCode?: number | null
}

export interface HealthAssessmentReport {
  name?: string | null
  avatarUrl?: string | null
  /** 1 a man, 2 a woman. */
  sex?: number | string | null
  age?: number | null
  /** In cm. */
  height?: number | null
  /** In kg. */
  weight?: number | null
  bmi?: number | null
  assessment?: Assessment | null
  organFunctionAnalysis?: OrganFunctionAnalysis | null
  healthAdviceVO?: ReportHealthAdvice | null
}
