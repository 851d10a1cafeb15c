export interface StripDay {
  /** What tells the day from the others, such as "2026-06-17". */
  time: string
  /** The upper line, such as "周三". */
  label: string
  /** The lower line, such as "06.17". */
  date: string
  disabled?: boolean
}

/** The element to scroll to, so that the chosen day has its neighbour before it. */
export function dayBefore(days: StripDay[], active: string) {
  const index = days.findIndex(({ time }) => time === active)
  return index < 0 ? '' : `day-${days[Math.max(0, index - 1)].time}`
}
