import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import type { SeriesKind } from '@/features/vitals/SeriesChart/seriesOption'

/** The kind travels with the data: a day's points are never drawn as bars while a week is on its way. */
export interface ComparisonChart {
  kind: SeriesKind
  data: ChartSeriesData
}
