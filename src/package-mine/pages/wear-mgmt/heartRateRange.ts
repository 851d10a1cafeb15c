/** Outside it the watch warns. In beats a minute. */
export interface HeartRateRange {
  isOn: boolean
  high: number
  low: number
}

export const rangeObjection = ({ high, low }: HeartRateRange) => low >= high && '心率下限需小于上限'
