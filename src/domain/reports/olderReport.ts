// The answers behind the older reports, which only share tasks open. Any figure may be missing.
import type { StoredHistory } from '@/domain/account/medicalHistory'
import type { OrganStatusModel } from '@/domain/reports/healthStatus'
import type { StatusTrendPoint } from '@/domain/reports/statusTrend'
import type { SleepRecord } from '@/domain/sleep/sleepSegments'

type Figure = number | string | null

export interface ReportPerson extends Partial<StoredHistory> {
  name?: string | null
  avatarUrl?: string | null
  /** "2" is a woman. */
  sex?: Figure
  age?: Figure
  height?: Figure
  weight?: Figure
  historyName?: string | null
}

export interface SignStatistics {
  avg?: Figure
  min?: Figure
  max?: Figure
  count?: Figure
}

export interface ReportSignData {
  hr?: SignStatistics | null
  so?: SignStatistics | null
  respiratory?: SignStatistics | null
  temp?: SignStatistics | null
  /** Texts such as "120/80". */
  dbp?: SignStatistics | null
  bloodSugar?: SignStatistics | null
  uricAcid?: SignStatistics | null
  bloodFat?: { count?: Figure, tcAvg?: Figure, tgAvg?: Figure, hdlAvg?: Figure, ldlAvg?: Figure } | null
  /** Of each day; `step` has the whole period's mean. */
  stepData?: SignStatistics | null
  step?: { step?: Figure } | null
  /** In minutes. */
  sleep?: { avgTime?: Figure, minTime?: Figure, maxTime?: Figure, avgDeep?: Figure, avgLight?: Figure, count?: Figure } | null
}

/** How many readings fell into each band, by the `group` of the metrics in `reportMetrics`. */
export type ReportCategoryCounts = Partial<Record<string, Partial<Record<string, number | null>> | null>>

export interface AnalysisText {
  name?: string | null
  dictName?: string | null
  /** HTML. */
  content?: string | null
}

export type AnalysisList = 'TcmAnalysis' | 'tcm' | 'WmAnalysis' | 'wm' | 'diet' | 'exercise' | 'sleep' | 'nutrition'

export interface HealthReportInfo {
  user?: ReportPerson | null
  /** Of one day. */
  healthy?: { result?: number | null, createTime?: string | null } | null
  /** Of a longer period, with ready texts of its averages. */
  analyse?: { status?: number | null, [average: string]: string | number | null | undefined } | null
  healthTotal?: { result: number, count: number }[] | null
  healthTrend?: StatusTrendPoint[] | null
  signData?: ReportSignData | null
  sleep?: { value?: SleepRecord[] | null, model?: { soberSleepCount?: number | null, deepSleepTotal?: number | null, lightSleepTotal?: number | null } | null } | null
  /** Days of service, of active wear and of rest. */
  adorn?: { wearCount?: number | null, activeWear?: number | null, dormancy?: number | null } | null
  /** By the `modelKey` of the organ clock, and by that key with "ListData" the organ's trend. */
  organ?: Partial<Record<string, { model?: OrganStatusModel | null } | (OrganStatusModel & StatusTrendPoint)[] | null>> | null
  analysis?: Partial<Record<AnalysisList, AnalysisText[] | null>> | null
  star?: number | null
}

export interface OlderReportQuery {
  id: number
  type: number
  date: string
  endDate: string
}

/** The illnesses of a person in one line. */
export function historyTextOf(person: ReportPerson | null | undefined) {
  return [person?.historyName, person?.tumour, person?.other].filter(Boolean).join(',') || '--'
}
