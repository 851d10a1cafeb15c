// A night's stages as the back end has analysed them, and their places on a line of minutes.
import { colors } from '@/theme'
import { numberOrZero, splitMinutes } from '@/utils/numbers'

export enum SleepStageType { Deep = 241, Light = 242, Rem = 243, Awake = 999 }

export interface SleepStageItem {
  sleepType: number | string
  /** "23:05", as is the end. */
  sleepStartTime?: string | null
  sleepEndTime?: string | null
  /** In seconds. It counts only where the clock times give no length. */
  sleepLen?: number | string | null
}

/** In the order of the chart's rows, from the top. */
export const sleepStages = [
  { type: SleepStageType.Awake, label: '觉醒', color: colors.sleepStage.awake },
  { type: SleepStageType.Rem, label: '眼动', color: colors.sleepStage.rem },
  { type: SleepStageType.Light, label: '浅睡', color: colors.sleepStage.light },
  { type: SleepStageType.Deep, label: '深睡', color: colors.sleepStage.deep },
]

export interface PlacedStage extends SleepStageItem {
  /** Minutes from the midnight before the first stage, so those of the morning pass 1440. */
  startMin: number
  endMin: number
  durationSec: number
  /** Its index in `sleepStages`. */
  row: number
}

const DAY_MINUTES = 1440
const MOST_DAYS_MOVED = 4
const LONGEST_STAGE_SECONDS = 12 * 3600

function rowOf(sleepType: number | string): number {
  const row = sleepStages.findIndex(({ type }) => type === Number(sleepType))
  return row < 0 ? rowOf(SleepStageType.Light) : row
}

/** NaN for what is no clock time. */
function minutesOf(clock?: string | null) {
  const [hours, minutes] = String(clock).split(':').map(part => Number.parseInt(part))
  return hours * 60 + minutes
}

/** Nothing for an item that has neither clock times nor a length. */
function place(item: SleepStageItem, previousEnd: number): PlacedStage | undefined {
  const length = Math.max(0, numberOrZero(item.sleepLen))
  let [start, end] = [minutesOf(item.sleepStartTime), minutesOf(item.sleepEndTime)]
  if (Number.isNaN(start + end)) {
    if (!length)
      return
    [start, end] = [previousEnd, previousEnd + length / 60]
  }
  const daysUntil = (minutes: number) => Math.min(Math.max(0, Math.ceil(minutes / DAY_MINUTES)), MOST_DAYS_MOVED) * DAY_MINUTES
  end += daysUntil(start - end)
  const delay = daysUntil(previousEnd - start)

  const byClock = 60 * (end - start)
  const durationSec = byClock > 0 && byClock <= LONGEST_STAGE_SECONDS ? byClock : length < LONGEST_STAGE_SECONDS ? length : 0
  return { ...item, startMin: start + delay, endMin: (durationSec ? start + durationSec / 60 : end) + delay, durationSec, row: rowOf(item.sleepType) }
}

/** In the order given. None for a night without any length. */
export function placeSleepStages(list: SleepStageItem[]) {
  const stages: PlacedStage[] = []
  for (const item of list) {
    const stage = place(item, stages[stages.length - 1]?.endMin ?? 0)
    if (stage)
      stages.push(stage)
  }
  if (stages.length && stages[stages.length - 1].endMin > stages[0].startMin)
    return stages

  // The clock times span nothing: the stages are laid end to end.
  let reached = 0
  const endToEnd = stages.map(stage => ({ ...stage, startMin: reached, endMin: reached += stage.durationSec / 60 }))
  return reached ? endToEnd : []
}

/** "浅睡  1小时30分钟" and "23:05–00:35". */
export function stageTextsOf({ row, durationSec, sleepStartTime, sleepEndTime }: PlacedStage) {
  const [hours, minutes] = splitMinutes(Math.round(durationSec / 60))
  const duration = `${hours ? `${hours}小时` : ''}${minutes || !hours ? `${minutes}分钟` : ''}`
  return { title: `${sleepStages[row].label}  ${duration}`, range: `${sleepStartTime ?? ''}–${sleepEndTime ?? ''}` }
}

/** "7:5" as "07:05". */
export function sleepClockText(clock?: string | null) {
  return clock?.includes(':') ? clock.split(':', 2).map(part => part.padStart(2, '0')).join(':') : clock || '--:--'
}

/** In the unit of `size`. Measuring would come too late for a tooltip that follows a finger. */
export function estimateTextWidth(text: string, size: number) {
  return [...text].reduce((width, character) => width + size * (character.charCodeAt(0) > 255 ? 1 : character === ' ' ? 0.35 : 0.58), 0)
}
