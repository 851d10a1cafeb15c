import type { DrawnSeries } from '@/features/vitals/SeriesChart/seriesOption'
import { hasReadings } from '@/domain/compare/compareAnswers'
import { BLANK_TABLE } from '@/domain/compare/compareTable'
import { signChartsOf } from '@/domain/compare/reportCharts'
import { buildReportCompareData } from '@/domain/compare/reportTables'
import { PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { useComparison } from '@/features/compare/useComparison'
import { comparedSigns, fetchCompareData } from '../comparedSigns'

export function useSignComparison({ dataType, userId }: { dataType: number, userId: number }) {
  const key = comparedSigns[dataType]?.key

  const comparison = useComparison(async (periods) => {
    const answer = await fetchCompareData(dataType, { ...periods, id: userId })
    // A day of uric acid is only five hours.
    const kind = periods.type === PeriodType.Day && dataType !== VitalSignType.UricAcid ? 'line' : 'bar'
    return {
      charts: hasReadings(answer) ? signChartsOf(dataType, answer, periods).map((data): DrawnSeries => ({ kind, data })) : [],
      table: key ? buildReportCompareData(key, answer.value ?? {}, periods) : BLANK_TABLE,
      conclusion: answer.comprehensiveContent ?? '',
    }
  })
  comparison.load()
  return comparison
}
