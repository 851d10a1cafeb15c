/** A figure with its name and its grade. A duration has two parts: 7小时 and 20分钟. */
export interface MetricTile {
  title: string
  values: { num?: number | string | null, unit?: string | null }[]
  status?: string | null
  /** As the back end gave it. */
  statusColor?: string | null
  tip?: string
}
