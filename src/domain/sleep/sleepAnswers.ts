// What the back end has made of the nights that a watch measured. It grades them too: the app shows its words and colours as they come.
import type { SleepStageItem } from './sleepStages'

/** A figure may arrive as a number or as its text. */
type Figure = number | string | null
type Text = string | null

/** The texts under these names followed by `Status` and `StatusColor`. */
type Grades<Name extends string> = Partial<Record<`${Name}Status` | `${Name}StatusColor`, Text>>
type Figures<Name extends string> = Partial<Record<Name, Figure>>

/** "rem": dreams are told from light sleep. "sleep": falling asleep was measured. "osa", "hrv": the risk analysis of breath and heart. */
export type SleepMetric = 'rem' | 'sleep' | 'osa' | 'hrv'

interface MetricsHeld {
  /** A list or one text. */
  sleepAdvancedMetrics?: SleepMetric[] | Text
}

/** One night. `…Hour` counts hours, `…Ratio` percent of the night; `soberSleep…` is time awake. */
export interface SleepDaySummary extends MetricsHeld,
  Grades<'totalDuration' | 'soberSleepTotal' | 'soberSleep' | 'remSleep' | 'deepSleep' | 'sleepTimeTotal' | 'heartRate' | 'bloodOxygen'>,
  Figures<'score' | 'effectiveSleepMinute' | 'sleepEfficiency' | 'totalDurationHour' | 'remSleepHour' | 'lightSleepHour' | 'deepSleepHour'
  | 'soberSleepTotalRatio' | 'remSleepRatio' | 'lightSleepRatio' | 'deepSleepRatio' | 'avgSleepHeartRate' | 'avgDayHeartRate' | 'avgSleepBloodOxygen'> {
  trendList?: SleepStageItem[] | null
  /** Of falling asleep, as "23:05". */
  sleepStartTime?: Text
  sleepEndTime?: Text
  /** The grade of the score. */
  scoreName?: Text
  scoreColor?: Text
  /** In minutes. */
  soberSleepTotal?: Figure
  soberSleepCount?: Figure
  /** The minutes that falling asleep took. */
  sleepTimeTotal?: Figure
  lightSleepTotalStatus?: Text
  /** -1 when the heart beat slower than by day, 1 when faster. */
  heartRateTrend?: Figure
  sleepConclusion?: Text
  summary?: Text
}

/** The mean night of a period. */
export interface SleepPeriodSummary extends Grades<'totalDuration' | 'deepSleep' | 'soberSleep'>,
  Figures<'score' | 'totalDurationHour' | 'deepSleepHour' | 'deepSleepRatio' | 'soberSleepCount'> {
  /** For each day, or each month of a year. */
  trendList?: { time: string, score?: Figure }[] | null
  sleepStartTime?: Text
}

export interface SleepVitalPoint {
  time: string
  value?: Figure
  status?: Text
  color?: Text
}

interface VitalTrend {
  trendList?: SleepVitalPoint[] | null
  conclusion?: Text
}

export interface SleepHeartRate extends VitalTrend, Grades<'sleepAvgHrValue' | 'minHrValue' | 'maxHrValue'>, Figures<'sleepAvgHrValue' | 'minHrValue' | 'maxHrValue'> {}

/** `hypoxemiaCount` and `insufficientCount` are readings of too little oxygen, of two degrees. */
export interface SleepOxygen extends VitalTrend, Grades<'avgSpO2' | 'minSpO2' | 'maxSpO2'>, Figures<'avgSpO2' | 'minSpO2' | 'maxSpO2' | 'hypoxemiaCount' | 'insufficientCount'> {}

/** In ms, also its `maxHrValue`. */
export interface SleepHrv extends VitalTrend, Figures<'avgHrv' | 'minHrv' | 'maxHrValue'> {}

/** Heart and oxygen during one night. */
export interface SleepHrMetrics {
  finalConclusion?: Text
  sleepHrStats?: SleepHeartRate | null
  sleepSpO2Stats?: SleepOxygen | null
  sleepHrvStatsVO?: SleepHrv | null
}

type TrendMean = 'avgSleepTime' | 'avgFallAsleepDuration' | 'avgDeepSleepDuration' | 'avgAwakeCount' | 'avgAwakeDuration'

/** One night of a trend. Lengths are hours, but for the two clock times. */
export interface SleepTrendNight extends Grades<'sleepTime' | 'sleepStart' | 'sleepEnd' | 'sleepDuration' | 'deepSleep'>,
  Figures<'sleepTimeHour' | 'sleepDuration' | 'deepSleepHour' | 'awakeCount' | 'awakeDurationHour'> {
  /** "06-16". */
  sleepDate: string
  sleepStartTime?: Text
  sleepEndTime?: Text
  awakeCountStatus?: Text
  sleepAwakeStatusColor?: Text
  awakeDurationStatus?: Text
  sleepAwakeDurationStatusColor?: Text
}

/** The nights of a week or a month, and their means in minutes. `…Diff` is the change since the period before: "0" is none, empty means that there is nothing to compare. */
export interface SleepTrendStats extends MetricsHeld, Figures<TrendMean | `${TrendMean}Diff`>,
  /** "6,8": hours of sleep, minutes to fall asleep, times and minutes awake. */
  Partial<Record<'avgSleepTimeRefValue' | 'timeToFallAsleepRefValue' | 'avgAwakeCountRefValue' | 'soberSleepTotalRefValue', Text>> {
  list?: SleepTrendNight[] | null
}

/** One day's pulse waves. A result of 1 is normal, 2 a suspected premature beat, 3 suspected fibrillation. */
export interface PulseWaveDay {
  dataList?: { ts: number | string, measureResult: number | string }[] | null
}

export interface OsaDayRecord {
  /** From 0, none, to 3, severe. */
  osaRiskLevel?: Figure
  osaRiskDesc?: Text
}

/** Whether a night holds a metric. One that doesn't say counts as holding all. */
export function holdsMetric({ sleepAdvancedMetrics }: MetricsHeld, metric: SleepMetric) {
  return sleepAdvancedMetrics?.includes(metric) ?? true
}
