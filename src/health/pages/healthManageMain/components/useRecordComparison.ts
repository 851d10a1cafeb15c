import type { RecordKind } from '@/domain/records/records'
import type { DrawnSeries } from '@/features/vitals/SeriesChart/seriesOption'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { hasReadings } from '@/domain/compare/compareAnswers'
import { recordChartsOf, recordTableOf } from '@/domain/compare/recordComparison'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { useComparison } from '@/features/compare/useComparison'

/**
 * The comparison on a card of health records. The card calls `load` whenever it loads; the periods stay.
 *
 *     <CompareTabs :periods="periods" @change="choose" />
 *     <ComparePeriodRows :periods="periods" @change="choose" />
 *     <LoadedChart :chart="charts[0]" :status="status" @retry="load" />
 *     <view v-if="table" class="card"><CompareTable :compare-data="table" /></view>
 *     <view v-if="table" class="card"><CompareConclusion :text="conclusion" /></view>
 */
export function useRecordComparison(subject: { dataType: RecordKind, userId: number | string }) {
  const { current, last, ...comparison } = useComparison(async (periods) => {
    const { dataType, userId } = subject
    const answer = (await ApiModel.main.getTendencyData({ ...periods, id: userId, dataType })).data ?? {}
    const kind = periods.type === PeriodType.Day ? 'line' : 'bar'
    return {
      hasReadings: hasReadings(answer),
      charts: recordChartsOf(dataType, answer, periods).map((data): DrawnSeries => ({ kind, data })),
      table: recordTableOf(dataType, answer, periods),
      conclusion: answer.comprehensiveContent ?? '',
    }
  })

  return {
    ...comparison,
    /** False also while the chosen periods have no answer: `status` tells which. */
    hasReadings: computed(() => current.value?.hasReadings ?? false),
    /** One, or four for blood fat; none for blood pressure or without readings. */
    charts: computed(() => current.value?.charts ?? []),
    table: computed(() => last.value?.table),
    conclusion: computed(() => last.value?.conclusion ?? ''),
  }
}
