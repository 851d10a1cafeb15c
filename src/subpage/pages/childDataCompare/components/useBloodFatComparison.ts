import type { DrawnSeries } from '@/features/vitals/SeriesChart/seriesOption'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { comparedFats } from '@/domain/compare/bloodFats'
import { hasReadings, TOO_LITTLE_DATA } from '@/domain/compare/compareAnswers'
import { bloodFatChartOf } from '@/domain/compare/reportCharts'
import { buildBloodFatCompareData } from '@/domain/compare/reportTables'
import { useComparison } from '@/features/compare/useComparison'

export function useBloodFatComparison(userId: number) {
  const { current, last, ...comparison } = useComparison(async (periods) => {
    const answer = (await ApiModel.main.getBloodFatComperaData({ ...periods, id: userId })).data ?? {}
    return {
      answer,
      charts: hasReadings(answer) ? comparedFats.map(({ index }): DrawnSeries => ({ kind: 'bar', data: bloodFatChartOf(index, answer, periods) })) : [],
      tables: comparedFats.map(({ index }) => buildBloodFatCompareData(answer.value ?? {}, answer.valueCompare ?? {}, periods, index)),
    }
  })

  /** None after a first load that failed: that is no lack of data. */
  function textOf(field: `${typeof comparedFats[number]['key'] | 'comprehensive'}Content`) {
    if (last.value)
      return last.value.answer[field] ?? ''
    return comparison.status.value === 'failed' ? undefined : TOO_LITTLE_DATA
  }

  comparison.load()

  return {
    ...comparison,
    fats: computed(() => comparedFats.map(({ index, key, name }) =>
      ({ name, chart: current.value?.charts[index], table: last.value?.tables[index], conclusion: textOf(`${key}Content`) }))),
    conclusion: computed(() => textOf('comprehensiveContent')),
  }
}
