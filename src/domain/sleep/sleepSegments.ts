// A night as a timeline of its stages. All times are in seconds.

export interface SleepRecord {
  sleepStartTime: number
  sleepLen: number
  /** The watch's code of the stage. */
  sleepType: number
}

export enum SleepLevel { Awake = 1, Light = 2, Deep = 3 }

export const sleepLevelNames: Record<SleepLevel, string> = { [SleepLevel.Awake]: '清醒', [SleepLevel.Light]: '浅睡', [SleepLevel.Deep]: '深睡' }

export type SleepSegment = [start: number, end: number, level: SleepLevel, name: string]

/** 0 is an end that is not set. */
export interface TimeFrame {
  startTime: number
  endTime: number
}

/** The watches whose code 243 is light sleep. To all others it is time awake. */
const LIGHT_AT_243 = ['J2203', 'T1', 'Q2']

function levelOf(sleepType: number, watchModel?: string | null) {
  if (sleepType === 241)
    return SleepLevel.Deep
  return sleepType === 242 || (sleepType === 243 && LIGHT_AT_243.includes(watchModel ?? '')) ? SleepLevel.Light : SleepLevel.Awake
}

const segmentOf = (start: number, end: number, level: SleepLevel): SleepSegment => [start, end, level, sleepLevelNames[level]]

/** In the order of time. What lies between two segments, or between them and the ends of the frame, is time awake. */
export function withAwakeGaps(segments: SleepSegment[], { startTime, endTime }: TimeFrame = { startTime: 0, endTime: 0 }) {
  const awake = (start: number, end: number) => start && start < end ? [segmentOf(start, end, SleepLevel.Awake)] : []
  const ordered = [...segments].sort(([a], [b]) => a - b)
  const filled = ordered.flatMap((segment, index) => [...awake(index ? ordered[index - 1][1] : startTime, segment[0]), segment])
  return filled.length ? [...filled, ...awake(filled[filled.length - 1][1], endTime)] : []
}

export function sleepSegmentsOf(records: SleepRecord[], watchModel?: string | null) {
  return withAwakeGaps(records.map(({ sleepStartTime, sleepLen, sleepType }) =>
    segmentOf(Number(sleepStartTime), Number(sleepStartTime) + Number(sleepLen), levelOf(Number(sleepType), watchModel))))
}

/** Of segments in the order of time. */
export function frameOf(segments: SleepSegment[]): TimeFrame {
  return { startTime: segments[0]?.[0] ?? 0, endTime: segments[segments.length - 1]?.[1] ?? 0 }
}
