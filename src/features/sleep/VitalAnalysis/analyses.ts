/*
 * Turns a night's heart rate, oxygen and variability statistics into the settings of a chart, its
 * tiles and a conclusion. A table holds one entry for each kind of analysis, and `describeVital`
 * applies the chosen entry to the statistics. The statistics may be incomplete: without a trend
 * list the chart has no points, and a missing figure reaches its tile without a substitute.
 */
import type { MetricTile } from '@/components/MetricTiles/metricTile'
import type { SleepHeartRate, SleepHrv, SleepOxygen } from '@/domain/sleep/sleepAnswers'
import { plotted } from '@/components/charts/look'
import { hrvRange } from '@/domain/vitals/hrv'
import { bloodOxygenRange, heartRateRange } from '@/domain/vitals/vitalSignBands'
import { colors } from '@/theme'

/** All that the three kinds of statistics can hold. */
type VitalStats = SleepHeartRate & SleepOxygen & SleepHrv

interface VitalAnalysis {
  name: string
  unit: string
  band: { min: number, max: number }
  /** The upper end moves up to the highest value. */
  axis: { min: number, max: number, ticks: number }
  highest: 'maxHrValue' | 'maxSpO2'
  /** The page on apnoea draws a 0 as it comes, and has a conclusion of its own. */
  isRisk?: true
  tiles: (stats: VitalStats) => MetricTile[]
}

/**
 * Relies on the naming of the answer: the grade and colour of `maxHrValue` stand in
 * `maxHrValueStatus` and `maxHrValueStatusColor`. A field added to the union needs both
 * companions.
 */
function graded(stats: VitalStats, title: string, unit: string, field: 'sleepAvgHrValue' | 'minHrValue' | 'maxHrValue' | 'avgSpO2' | 'minSpO2' | 'maxSpO2'): MetricTile {
  return { title, values: [{ num: stats[field], unit }], status: stats[`${field}Status`], statusColor: stats[`${field}StatusColor`] }
}

function eventsOf({ hypoxemiaCount, insufficientCount }: VitalStats) {
  const counts = [hypoxemiaCount, insufficientCount].map(plotted)
  // A partial sum would pass for the total, so one missing count gives null: 2 and 3 make 5, but 2
  // and null make null. The check also rules out null for the addition after it.
  return counts.includes(null) ? null : counts[0]! + counts[1]!
}

/**
 * `satisfies` checks the entries against the interface but keeps their literal keys, from which
 * `VitalAnalysisKind` is derived.
 */
const vitalAnalyses = {
  heartRate: {
    name: '心率',
    unit: '次/分',
    band: heartRateRange,
    axis: { min: 20, max: 180, ticks: 5 },
    highest: 'maxHrValue',
    tiles: stats => [graded(stats, '平均心率', '次/分', 'sleepAvgHrValue'), graded(stats, '最低心率', '次/分', 'minHrValue'), graded(stats, '最高心率', '次/分', 'maxHrValue')],
  },
  oxygen: {
    name: '血氧',
    unit: '%',
    band: bloodOxygenRange,
    axis: { min: 80, max: 100, ticks: 5 },
    highest: 'maxSpO2',
    tiles: stats => [graded(stats, '平均血氧', '%', 'avgSpO2'), graded(stats, '最低血氧', '%', 'minSpO2'), graded(stats, '最高血氧', '%', 'maxSpO2')],
  },
  hrvRisk: {
    name: '心率',
    unit: 'Ms',
    band: hrvRange,
    axis: { min: 0, max: 100, ticks: 6 },
    highest: 'maxHrValue',
    isRisk: true,
    tiles: ({ avgHrv, minHrv }) => [{ title: '平均', values: [{ num: avgHrv, unit: 'Ms' }] }, { title: '最低', values: [{ num: minHrv, unit: 'Ms' }] }],
  },
  oxygenRisk: {
    name: '血氧',
    unit: '%',
    band: bloodOxygenRange,
    axis: { min: 80, max: 100, ticks: 6 },
    highest: 'maxSpO2',
    isRisk: true,
    tiles: stats => [{ title: '异常次数', values: [{ num: eventsOf(stats) }] }, { title: '最低', values: [{ num: stats.minSpO2, unit: '%' }] }],
  },
} satisfies Record<string, VitalAnalysis>

export type VitalAnalysisKind = keyof typeof vitalAnalyses

export function describeVital(kind: VitalAnalysisKind, stats: Partial<VitalStats>) {
  // The annotation widens the entry to the interface, so that the optional `isRisk` can be read
  // whichever kind was asked for.
  const { name, unit, band, axis, highest, isRisk, tiles }: VitalAnalysis = vitalAnalyses[kind]
  const points = stats.trendList ?? []
  // Outside the risk kinds, a value that is null, 0 or not numeric becomes null, so that it isn't
  // drawn as a reading. The axis ends at the larger of its usual end and the highest value, where
  // an unreadable one counts as 0: 195 lifts 180 to 195. The legend gives oxygen a lower bound
  // only, and knows it by the band object itself, so a copy of `bloodOxygenRange` in the table
  // would get the two-sided text.
  return {
    chart: {
      chartData: {
        xData: points.map(({ time }) => time),
        data: points.map(({ value, status, color }) => ({
          value: !isRisk && !Number(value) ? null : value,
          unit,
          status,
          statusColor: color || colors.good.DEFAULT,
        })),
      },
      yAxisName: `单位：${unit}`,
      yAxisMin: axis.min,
      yAxisMax: Math.max(axis.max, Number(stats[highest]) || 0),
      yAxisTickCount: axis.ticks,
      referenceBand: band,
      legend: [name, `参考区间 ${band === bloodOxygenRange ? `>= ${band.min}` : `${band.min}- ${band.max}`}`],
    },
    tiles: tiles(stats as VitalStats),
    conclusion: isRisk ? undefined : stats.conclusion,
  }
}
