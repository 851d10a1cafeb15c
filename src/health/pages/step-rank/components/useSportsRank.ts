import type { DateTimeSelection } from '@/components/pickers/useDateTime'
import type { StepPeriod } from '@/domain/activities/ranks'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { periodTypes } from '@/domain/vitals/metricCodes'
import { keepFresh } from '@/hooks/keepFresh'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { generateChartData } from '../utils/chartAdapter'

const OVERVIEW_TITLES: Record<string, string | undefined> = { week: '本周概览', month: '本月概览' }

export function useSportsRank(props: { userId: number }) {
  const periodText = ref('')
  const overviewTitle = ref<string>()

  const { answer, status, choose, reload, refresh } = usePeriodAnswer(async (period: StepPeriod) => {
    const { data } = await ApiModel.health.GetStepRankStat({ ...period, id: props.userId })
    return { summary: data?.value, chartData: generateChartData(data, period) }
  })

  keepFresh(refresh)

  function choosePeriod({ tabsValue, text, value: [date, endDate] }: Pick<DateTimeSelection, 'tabsValue' | 'text' | 'value'>) {
    periodText.value = text.replace(/(\d{4})-(\d\d)-(\d\d)/g, '$1年$2月$3日').replace(/(\d{4})-(\d\d)/g, '$1年$2月')
    overviewTitle.value = OVERVIEW_TITLES[tabsValue]
    return choose({ type: periodTypes[tabsValue], date: String(date), ...tabsValue === 'week' && { endDate: String(endDate) } })
  }

  return {
    periodText,
    overviewTitle,
    total: computed(() => answer.value?.summary?.total ?? '--'),
    average: computed(() => answer.value?.summary?.avg ?? '--'),
    chartData: computed(() => answer.value?.chartData),
    status,
    choosePeriod,
    reload,
  }
}
