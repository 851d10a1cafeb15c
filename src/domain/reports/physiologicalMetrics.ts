/** The figures of one metric over a period, with the back end's words for them. Blood pressures are texts such as "120/80". */
export interface MetricStatistics {
  avg?: number | string | null
  min?: number | string | null
  max?: number | string | null
  avgStatus?: string | null
  minStatus?: string | null
  maxStatus?: string | null
  /** How many readings were graded. */
  count?: number | null
  status?: string | null
  /** HTML. */
  summary?: string | null
  /** The counts of the metric's bands, and for blood fat the averages `tcAvg`, `tgAvg`, `hdlAvg` and `ldlAvg` with their `…Status`. */
  [field: string]: number | string | null | undefined
}

/** By the `group` of the metrics in `reportMetrics`. */
export type PhysiologicalMetricsReport = Partial<Record<string, MetricStatistics | null>>
