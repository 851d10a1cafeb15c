/*
 * Holds the state of the weight trend page: the metric, the kind of period and the date within it.
 * Each change sets its refs first and then calls `load`, which builds the whole query from them
 * and passes it to `choose`. The chart and the figures both come from that one answer, so they
 * change together. The first load waits for `onLoad`, because the person's id comes from the
 * page's query.
 */
import type { WeightTrendQuery } from '@/domain/scale/weightTrend'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { bodyMetrics, WeightTrendPeriod } from '@/domain/scale/weightTrend'
import { RecordType } from '@/domain/vitals/metricCodes'
import { openFullList } from '@/features/records/RecordList/links'
import { useRecordChanges } from '@/features/records/useRecordChanges'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { formatDateByPattern, getDateBefore, getWeekBounds, toDateText, today } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'
import { chartDataOf } from './trendChart'

type TrendKind = 'recent' | 'week' | 'month' | 'year'

export const trendKinds: TrendKind[] = ['recent', 'week', 'month', 'year']

/** `text` is a day, a month or a year, as the kind has it. */
function periodOf(kind: TrendKind, text: string) {
  // The recent period ends on the given day and starts 365 days earlier. Months and years go out
  // without an end date.
  if (kind === 'recent')
    return { type: WeightTrendPeriod.Recent, date: getDateBefore(text, 365), endDate: text }
  if (kind !== 'week')
    return { type: kind === 'month' ? WeightTrendPeriod.Month : WeightTrendPeriod.Year, date: text }
  // Any day of the week will do: 2025-12-14, a Sunday, gives 2025-12-08 to 2025-12-14.
  const { startOfWeek, endOfWeek } = getWeekBounds(text)
  return { type: WeightTrendPeriod.Week, date: toDateText(startOfWeek), endDate: toDateText(endOfWeek) }
}

const currentText = (kind: TrendKind) => formatDateByPattern(today.value, kind === 'year' ? 'YYYY' : kind === 'month' ? 'YYYY-MM' : 'YYYY-MM-DD')
/**
 * Zero, null and undefined all give '--', as none of them is above zero; 62.3 gives '62.30'.
 */
const figureText = (value?: number | null) => Number(value) > 0 ? Number(value).toFixed(2) : '--'

export function useWeightTrend() {
  // A plain variable, since nothing shown depends on it. It must be filled before the first
  // `load`.
  let userId = ''
  const metricIndex = ref(0)
  const metric = computed(() => bodyMetrics[metricIndex.value])
  const kind = ref<TrendKind>('recent')
  const dateText = ref(currentText(kind.value))
  /** The pickers of weeks and of months both open on what was last picked in either. */
  const lastPicked = ref('')

  // The chart is built with the query that was sent, so its labels and unit fit the answer even if
  // the refs have changed meanwhile.
  const { answer, status, choose, reload } = usePeriodAnswer(async (query: WeightTrendQuery) => {
    const { data } = await ApiModel.main.findWeightDate(query)
    return { chartData: chartDataOf(data, query), figures: data?.value }
  })
  const load = () => choose({ id: userId, ...periodOf(kind.value, dateText.value), weightType: metric.value.weightType })

  onLoad((query) => {
    userId = readQuery(query).userId ?? ''
    load()
  })
  // Its list of records opens above this page.
  useRecordChanges(reload)

  // A date of the former kind would not fit, as a year has no day, so each switch starts from the
  // current period.
  function switchTo(next: TrendKind) {
    kind.value = next
    dateText.value = currentText(next)
    return load()
  }
  // Switching to the same kind sets the new current date and loads it.
  keepCurrent(dateText, () => currentText(kind.value), () => switchTo(kind.value))

  const figures = computed(() => {
    const { name } = metric.value
    // Without an answer all four are undefined and show '--'. The change is passed on unformatted,
    // so 0 and negative values remain visible.
    const { max, min, avg, absValue } = answer.value?.figures ?? {}
    return [
      { label: `最高${name}`, value: figureText(max), icon: 'i-tabler-arrow-bar-to-up' },
      { label: `最低${name}`, value: figureText(min), icon: 'i-tabler-arrow-bar-to-down' },
      { label: `平均${name}`, value: figureText(avg), icon: 'i-tabler-scale' },
      { label: `${name}变化`, value: absValue ?? '--', icon: 'i-tabler-arrows-up-down' },
    ]
  })

  return {
    metricIndex,
    metric,
    kind,
    dateText,
    pickerStart: computed(() => kind.value === 'year' ? dateText.value : lastPicked.value),
    earliest: computed(() => kind.value === 'year' ? '2000' : '1900-02-01'),
    chartData: computed(() => answer.value?.chartData),
    figures,
    status,
    reload,
    // The metric is part of the query, so another one needs a new request; the kind and the date
    // stay.
    chooseMetric(index: number) {
      metricIndex.value = index
      return load()
    },
    switchTo,
    pick(text: string) {
      dateText.value = text
      // A year is not remembered: picking 2024 leaves the last day or month for the other pickers.
      if (kind.value !== 'year')
        lastPicked.value = text
      return load()
    },
    // Passes the same id on, so the list belongs to the person in the chart.
    openRecords: () => openFullList({ pageType: RecordType.Weight, userId }),
  }
}
