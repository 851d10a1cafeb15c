/** One cell of `DataMetric`: a count or a statistic. */
export interface MetricCell {
  label: string
  /** "--" until there is an answer. */
  value: number | string
  unit?: string
  /** 1 tags the cell as normal, 0 as abnormal. */
  status?: 0 | 1
  statusText?: string
  /** Highlights the value. */
  active?: boolean
  click?: (cell: MetricCell) => void
}

/** Empty when the cell has nothing to count. */
export function tagOf({ value, status, statusText }: MetricCell) {
  if (status === undefined || !(Number(value) > 0))
    return ''
  return statusText || (status === 1 ? '正常' : '查看异常')
}
