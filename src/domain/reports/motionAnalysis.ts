/** The steps of a report's period. A missing total or mean means that no watch counted any. */
export interface MotionAnalysis {
  sumSteps?: number | string | null
  /** The mean of a day. */
  avgSteps?: number | string | null
  /** The daily goal. */
  stepReference?: number | string | null
  /** On how many days the goal was met. */
  compliantDays?: number | string | null
  /** Those days in percent of the days on which the watch was worn. */
  complianceRate?: number | string | null
  /** One entry for each day, or each month of a year. */
  list?: { date: string, steps?: number | string | null }[] | null
  summary?: string | null
}
