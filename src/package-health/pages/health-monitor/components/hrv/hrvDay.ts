/*
 * Turns the server's answer for one day of HRV into what the page shows: a curve, headline
 * figures, scatter points and findings with stars. Any part of the answer may be absent; lists
 * then come out empty and figures as dashes. The explanatory text for the page stands at the end.
 */
import type { HrvChartData } from './lineChart'
import type { HrvDailyData } from '@/domain/vitals/hrv'
import type { MonitorExplainSection } from '@/domain/vitals/monitorExplain'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { plotted } from '@/components/charts/look'

export type ScatterPoint = [x: number, y: number, style: { color: string }]

/**
 * What is not a number becomes 0 before the limits apply.
 */
const within = (figure: Figure, most: number) => Math.min(most, Math.max(0, Number(figure) || 0))
/**
 * Zero, null and text without a number all read as "no reading". Other figures pass through
 * unconverted.
 */
const shown = (figure: Figure) => Number(figure) ? figure! : '--'

/** Where an index stands on the scale, in percent: its three levels are equally wide, though they span 40, 20 and 40. */
export function scalePosition(figure: Figure) {
  const index = within(figure, 100)
  // 50 gives 1 + 10/20 = 1.5 thirds, so 50 percent; 80 gives 2 + 20/40 = 2.5 thirds, about 83.
  // Neighbouring formulas meet at 40 and 60, so the marker never jumps.
  const thirds = index <= 40 ? index / 40 : index <= 60 ? 1 + (index - 40) / 20 : 2 + (index - 60) / 40
  return thirds / 3 * 100
}

export function describeHrvDay(day: HrvDailyData = {}) {
  const steps = day.curveData ?? []
  const unit = day.unit ?? ''
  // No min is set, so lineChartOption starts the axis at 0, and 150 makes five steps of 30.
  const curve: HrvChartData = {
    xData: steps.map(step => step.time),
    yData: steps.map(step => ({ value: plotted(step.averageValue), status: step.levelDesc ?? '' })),
    max: 150,
    Yinterval: 30,
  }
  // Without steps the curve is undefined rather than an empty chart, so the caller can tell the
  // two apart.
  return {
    unit,
    curve: steps.length ? curve : undefined,
    average: shown(day.dayAverage),
    latest: shown(day.dayLatest),
    latestLabel: Number(day.dayLatest) && day.dayLatestTime ? `最新值（${day.dayLatestTime}）` : '最新值',
    extremes: [{ label: '最高HRV', value: shown(day.dayMax), unit }, { label: '最低HRV', value: shown(day.dayMin), unit }],
    heartHealth: day.heartHealth,
    points: (day.scatterData ?? []).map(({ dataX, dataY, color }): ScatterPoint => [dataX, dataY, { color: color || '#ED1C24' }]),
    findings: (day.starIndexData ?? []).map(finding => ({ ...finding, stars: Math.floor(within(finding.starIndex, 5)) })),
  }
}

export const aboutHrv: MonitorExplainSection[] = [
  {
    title: '1. HRV',
    type: 'text',
    content: 'HRV（心率变异性）是指相邻两次心跳之间间隔的细微变化，反映自主神经调节心脏的能力。数值较高，通常说明身体放松、恢复良好；数值持续偏低，可能与疲劳、紧张或身体不适有关。HRV因人而异，和自己平时的水平相比更有意义。',
  },
  {
    title: '2. 影响HRV因素',
    type: 'list',
    content: [
      '生理因素：HRV一般随年龄增长而下降，也受性别、疾病和用药的影响。',
      '生活方式：熬夜、吸烟、饮酒会使HRV降低，规律作息有助于保持稳定。',
      '运动与恢复：运动时HRV会暂时下降，坚持适量运动并充分休息可使其提高。',
      '心理状态：紧张、焦虑时HRV降低，心情平和时回升。',
    ],
  },
]
