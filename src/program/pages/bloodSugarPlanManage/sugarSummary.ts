/*
 * Turns the statistics of a period into texts and numbers ready to be shown. A count of 0 stays 0
 * and a missing one reads "--", while a value such as the highest glucose reads "--" in both
 * cases.
 */
import type { BloodSugarStatistics } from '@/domain/records/glucoseReports'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { wholePercentText } from '@/domain/records/glucoseReports'
import { hasValue, knownNumber, numberOrZero } from '@/utils/numbers'

/** The statistics of a period as they are shown. Without an answer every figure is "--". */
export function sugarSummaryOf(statistics: BloodSugarStatistics | undefined) {
  const { max, min, avg, amplitude, complianceRate, lowCount, normalCount, highCount } = statistics ?? {}
  // The total is built from the three counts, a missing one adding 0.
  const total = [lowCount, normalCount, highCount].map(numberOrZero).reduce((sum, count) => sum + count)
  // 1 of 3 reads 33.00. A count of 0 is caught first, which also keeps 0 / 0 out when there are no
  // readings.
  const shareOf = (count: Figure) => numberOrZero(count) ? wholePercentText(numberOrZero(count) / total) : '--'
  return {
    // The back end answers 0 for a period without readings.
    figures: Object.entries({ 最高血糖: max, 最低血糖: min, 平均血糖: avg, 血糖波动幅度: amplitude }).map(([name, value]) => ({ name, value: numberOrZero(value) || '--' })),
    complianceRatePrecent: hasValue(complianceRate) ? wholePercentText(Number(complianceRate)) : '--',
    total: statistics ? total : '--',
    normalCount: knownNumber(normalCount) ?? '--',
    lowCount: knownNumber(lowCount) ?? '--',
    highCount: knownNumber(highCount) ?? '--',
    normalPrecent: shareOf(normalCount),
    lowPrecent: shareOf(lowCount),
    highPrecent: shareOf(highCount),
  }
}

export type SugarSummary = ReturnType<typeof sugarSummaryOf>
