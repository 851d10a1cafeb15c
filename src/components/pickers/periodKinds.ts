export type PeriodKind = 'day' | 'week' | 'month' | 'year'

export const periodKindLabels: Record<PeriodKind, string> = { day: '日', week: '周', month: '月', year: '年' }

/** From the shortest to the longest. */
export function offeredKinds(isOffered: Record<PeriodKind, boolean>) {
  return (['day', 'week', 'month', 'year'] as const).filter(kind => isOffered[kind])
}

/** An entry of a picker that lists its periods instead of turning a calendar. */
export interface ListedPeriod {
  text: string
  /** "2026-03-09" for a week, "2026" for a year. */
  start: string
}
