// The blocks of advice that make up a health programme and each day of a plan.
export enum DimensionType {
  Diet = 1,
  Exercise = 2,
  Sleep = 3,
  Nutrients = 4,
  Custom = 5,
  Risk = 6,
}

/** One line of advice. Its fields depend on the block. */
export interface DimensionItem {
  mealType?: string | null
  mealTime?: string | null
  foodContent?: string | null
  alternative?: string | null
  start?: string | number | null
  end?: string | number | null
  duration?: string | null
  sportType?: string | null
  sportTarget?: string | null
  measure?: string | null
  supplements?: string | null
  usages?: string | null
  mechanism?: string | null
  /** 1: clocked in on that day. */
  clockInStatus?: number
  /** What a tap on the line opens, and 0 while that is still to be done. */
  type?: number
  hasFinish?: number
}

/** What the butler recommends in a block: 1 a picture, 2 a video, 3 goods. */
export const RECOMMENDS = { PICTURE: 1, VIDEO: 2, GOODS: 3 } as const

interface RecommendedArticle {
  id: number
  name: string
  imageUrl: string
  /** In yuan. */
  price: number
}

export interface ProgrammeDimension {
  dimensionType: DimensionType
  title: string
  precautions?: string | null
  /** Of a risk block. */
  anomalyIndex?: string | null
  healthAdvice?: string | null
  /** Of a diet block, in kcal a day. */
  caloricIntake?: number | string | null
  heatGap?: number | string | null
  dimensionItems?: DimensionItem[] | null
  /** 1: its lines, or the block itself when it has none, can be clocked in. */
  showClockIn?: number
  /** What the clock-in button opens. */
  clockInType?: number
  clockInStatus?: number
  recType?: number | null
  /** The address of the picture or the video. */
  recValue?: string | null
  recList?: RecommendedArticle[] | null
}

/** A programme that a butler has drawn up for the user. */
export interface UserProgramme {
  programmeName: string | null
  adjustmentGoal: string | null
  userName: string
  age: number | null
  height: number | null
  weight: number | null
  bmi: number | null
  avatarUrl: string
  /** "1" man. */
  sex: string
  dimensions: ProgrammeDimension[]
}

/** A row of the programmes that butlers have made for a person. */
export interface HealthProgrammeItem {
  id: number
  programmeName: string
  imageUrl?: string | null
  createUserName: string
  createTime: string
}
