import type { RecordSource } from '@/domain/records/records'

/** One index of a report, with the advice that its own page shows. */
export interface PbfLabel {
  label: string
  labelValue?: number | null
  labelUnit?: string | null
  labelLevelName?: string | null
  color?: string | null
  /** The upper ends of its bands, lowest first. */
  levelIntervalList?: { endValue?: number | null }[] | null
  labelContent?: string | null
  labelDietaryAdvice?: string | null
  labelSportsAdvice?: string | null
}

/** What the back end makes of a scale's measurement. */
export interface PbfInterpretation {
  bodyStyleText?: string | null
  bodyAdviceText?: string | null
  /** Only the BMI when the scale got no body-fat rate. */
  labelList?: PbfLabel[] | null
}

/** A weight, from the back end or as a record list holds it. */
export interface PbfInfo {
  /** Of the weight's record. */
  id?: number | null
  userId?: number | null
  upType?: RecordSource | null
  time?: string | null

  avatarUrl?: string | null
  userName?: string | null
  phone?: string | null
  /** "1" is a man. */
  sex?: string | number | null
  age?: number | null
  /** -1 no watch, 0 over Bluetooth, 1 with a SIM card. */
  watchType?: number | null
  deviceType?: string | null

  /** The weight in a list's row; else it stands in `weight`. */
  result?: string | number | null
  weight?: string | number | null
  unit?: string | null
  height?: string | number | null
  waist?: string | number | null
  hipSize?: string | number | null
  bmi?: string | number | null
  /** The body-fat rate in per cent. */
  pbf?: string | number | null
  /** The skeletal-muscle rate in per cent. */
  muscle?: string | number | null
  /** In kg. */
  bone?: string | number | null

  /** A `PbfInterpretation` as JSON. A weight that was entered by hand has none, but a `bmiInfo`. */
  interpretInfo?: string | null
  bmiInfo?: { bmi: number, levelName?: string | null, levelIntervalList?: PbfLabel['levelIntervalList'] } | null
}
