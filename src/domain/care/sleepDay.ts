// One stay in bed, as the day report words and draws it.
import type { VitalChartData } from './bodyData'
import type { ElderlySleepSegment, ElderlySleepStageBlock, ElderlyVitalSample } from './sleepReport'
import { numberOrZero } from '@/utils/numbers'
import { sampleTimeText } from './bodyData'
import { ElderlySleepStage, elderlySleepStages, sleepGradeOf, splitSeconds } from './sleepReport'

const SCORE_TEXTS = { excellent: '优质', good: '良好', normal: '一般', poor: '不佳' }
const AXIS_MARGIN = 5
const STAGE_ROWS = 4
const TIME_LABELS = 4

/** In the order of the chart's rows. */
const STAGE_DURATIONS = [
  [ElderlySleepStage.Nobody, 'noBodyTime'],
  [ElderlySleepStage.Awake, 'soberTime'],
  [ElderlySleepStage.Light, 'lightTime'],
  [ElderlySleepStage.Deep, 'deepTime'],
] as const

export const sleepScoreText = (score?: number | null) => score ? SCORE_TEXTS[sleepGradeOf(score)] : ''

/** The time with no one in bed counts in the total. `noShare` stands where there is no total. */
export function buildStageRows(segment: ElderlySleepSegment, noShare: string) {
  const total = STAGE_DURATIONS.reduce((sum, [, field]) => sum + numberOrZero(segment[field]), 0)
  return STAGE_DURATIONS.map(([stage, field]) => {
    const value = numberOrZero(segment[field])
    const { hours, minutes } = splitSeconds(value)
    return { ...elderlySleepStages[stage], value, duration: `${hours}小时${minutes}分`, share: total > 0 ? `${(value / total * 100).toFixed(1)}%` : noShare }
  })
}

export type StageRow = ReturnType<typeof buildStageRows>[number]

/** What the clock shows at even steps from the start of the first block to the end of the last. */
export function stageTimeLabels(blocks: ElderlySleepStageBlock[]) {
  const [start, end] = [blocks[0]?.startTime, blocks[blocks.length - 1]?.endTime].map(Number)
  return Array.from({ length: TIME_LABELS }, (_, step) => blocks.length ? sampleTimeText(start + (end - start) * step / (TIME_LABELS - 1), 'HH:mm') : '--:--')
}

export function vitalSeries(samples?: ElderlyVitalSample[] | null): VitalChartData {
  if (!samples?.length)
    return { seriesData: [], xData: [] }
  const values = samples.map(sample => sample.value)
  return {
    seriesData: values,
    xData: samples.map(sample => sampleTimeText(sample.time, 'HH:mm')),
    yAxisConfig: { min: Math.max(0, Math.min(...values) - AXIS_MARGIN), max: Math.max(...values) + AXIS_MARGIN },
  }
}

/** Without a segment it holds the placeholders. `clockPattern` is that of going to bed and leaving it. */
export function describeSegment(segment?: ElderlySleepSegment, clockPattern = 'HH:mm') {
  const { goBed, leaveBed, sleepStart, sleepEnd, evaluation, sleepDataList } = segment ?? {}
  const clock = (time?: number | null) => time ? sampleTimeText(time, clockPattern) : '--:--'
  const span = (start?: number | null, end?: number | null) => start && end ? splitSeconds(end - start).longText : '--小时--分钟'
  const blocks = sleepDataList ?? []
  const ringRows = buildStageRows(segment ?? {}, '0%')
  return {
    bedTimes: `${clock(goBed)} - ${clock(leaveBed)}`,
    timeInBed: span(goBed, leaveBed),
    sleepTime: span(sleepStart, sleepEnd),
    score: segment ? `${evaluation ?? ''}` : '--',
    grade: segment ? sleepScoreText(evaluation) : '--',
    blocks,
    timeLabels: stageTimeLabels(blocks),
    stageRows: segment ? buildStageRows(segment, '--%') : ringRows.map(row => ({ ...row, duration: '--小时--分', share: '--%' })),
    ringRows,
    ring: { seriesData: ringRows.map(({ value }) => ({ value })), color: ringRows.map(row => row.color) },
    respiration: vitalSeries(segment?.respList),
    heartRate: vitalSeries(segment?.heartRateList),
    bodyMovement: vitalSeries(segment?.bodyMovementList),
  }
}

interface Size { width: number, height: number }

/** Each block in the row of its stage, no one in bed on top, and exactly as wide as its share of the time. */
export function layOutBlocks(blocks: ElderlySleepStageBlock[], { width, height }: Size) {
  const firstStart = blocks[0]?.startTime
  const span = blocks.length ? blocks[blocks.length - 1].endTime - firstStart : 0
  if (span <= 0)
    return []
  return blocks.filter(block => block.type in elderlySleepStages).map(block => ({
    block,
    left: (block.startTime - firstStart) / span * width,
    width: (block.endTime - block.startTime) / span * width,
    top: block.type * height / STAGE_ROWS,
    height: height / STAGE_ROWS,
  }))
}

/** The block under a point of the chart; of several, the last. */
export function hitTestStageChart(blocks: ElderlySleepStageBlock[], size: Size, x: number, y: number) {
  return layOutBlocks(blocks, size).reverse().find(({ left, top, width, height }) => left <= x && x <= left + width && top <= y && y <= top + height)?.block
}
