import type { BloodSugarStatistics } from '@/domain/records/glucoseReports'
import { wholePercentText } from '@/domain/records/glucoseReports'

/** The statistics of a period as they are shown. Without an answer every figure is "--". */
export function sugarSummaryOf(statistics: BloodSugarStatistics | undefined) {
  const { max, min, avg, amplitude, complianceRate, lowCount, normalCount, highCount } = statistics ?? {}
  const total = (lowCount ?? 0) + (normalCount ?? 0) + (highCount ?? 0)
  const shareOf = (count?: number | null) => count ? wholePercentText(count / total) : '--'
  return {
    // The back end answers 0 for a period without readings.
    figures: Object.entries({ 最高血糖: max, 最低血糖: min, 平均血糖: avg, 血糖波动幅度: amplitude }).map(([name, value]) => ({ name, value: value || '--' })),
    complianceRatePrecent: complianceRate === null || complianceRate === undefined ? '--' : wholePercentText(complianceRate),
    total: statistics ? total : '--',
    normalCount: normalCount ?? '--',
    lowCount: lowCount ?? '--',
    highCount: highCount ?? '--',
    normalPrecent: shareOf(normalCount),
    lowPrecent: shareOf(lowCount),
    highPrecent: shareOf(highCount),
  }
}

export type SugarSummary = ReturnType<typeof sugarSummaryOf>
