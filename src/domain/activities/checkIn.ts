import { parseDateValue } from '@/utils/DateUtils'

export enum ActivityState { Ongoing = 1, Ended = 2, NotStarted = 3 }

/** Any other prize is goods that are simply handed over. */
export enum PrizeType { WithCodes = 1, Points = 2 }

export interface RewardGoods {
  type: PrizeType | number
  /** Of a points prize. */
  points?: number | null
  goodsImg?: string | null
  goodsName?: string | null
  goodsNum?: number | null
}

export interface LadderStep {
  /** The check-ins that it takes. */
  checkinCount: number
  /** A fraction: from 1 on the step is reached. */
  progress: number
  goodsList?: RewardGoods[] | null
}

/** A campaign in which the user checks in and out by scanning its code. */
export interface CheckinActivity {
  activityId: number
  activityName: string
  actStatusDesc: ActivityState
  endTime?: string | null
  createTime?: string | null
  /** The whole period, as a text. */
  periodTime?: string | null
  /** 1 when each check-in earns points. */
  activityType: number
  pointsPerCheckin?: number | null
  rewardInstructions?: string | null
  clockInNum: number
  /** 1: the prizes of every reached step are won. Otherwise only those of the highest one. */
  prizeStackable: number
  ladderList?: LadderStep[] | null
}

export interface ClockInRecord {
  /** 1 for a check-in, anything else for a check-out. */
  type: number
  time: string
}

/** What the user won in one activity. */
export interface ActivityReward extends RewardGoods {
  id: number
  /** 2 when every code has been redeemed. */
  writeoffStatus?: number | null
  /** The codes still to redeem. */
  waitWriteoffNum?: number | null
}

export enum PrizeCodeState { Usable = 0, Redeemed = 1, Expired = 2 }

export interface PrizeCode extends RewardGoods {
  state: PrizeCodeState | number
  code?: string
  /** None for a code without a limit. */
  effectiveTime?: string | null
  status?: number
}

export interface PrizeActivity {
  activityName: string
  customizeCodeList?: PrizeCode[] | null
}

const isReached = (step: LadderStep) => step.progress >= 1

/** What an activity's countdown runs to, in milliseconds: its end, or its start while that is to come. */
export function countdownTarget({ actStatusDesc, endTime, createTime }: CheckinActivity) {
  if (actStatusDesc === ActivityState.Ended)
    return 0
  return Number(parseDateValue(actStatusDesc === ActivityState.Ongoing ? endTime : createTime))
}

/** The prizes of the highest step reached, or of the first one while there is none. */
export function prizesInReach(steps: LadderStep[] | null | undefined) {
  const step = steps?.filter(isReached).slice(-1)[0] ?? steps?.[0]
  return step?.goodsList ?? []
}

/** `current` is the step that the user is working on, and the last one once all are reached. `bars` are the percentages between the steps. */
export function ladderState(steps: LadderStep[]) {
  const next = steps.findIndex(step => !isReached(step))
  return {
    current: next < 0 ? steps.length - 1 : next,
    bars: steps.slice(0, -1).map(({ progress }) => Math.min(1, progress) * 100),
  }
}

/** What the bubble over a step says. Prizes that don't add up are levels, of which the user holds the last. */
export function stepLabel(steps: LadderStep[], index: number, isStackable: boolean) {
  if (!isReached(steps[index]))
    return '查看奖品'
  if (isStackable)
    return '已获得'
  return index === steps.length - 1 ? '当前等级' : '查看奖品'
}
