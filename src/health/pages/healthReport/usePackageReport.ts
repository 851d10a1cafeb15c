import type { ReportPerson } from '@/domain/reports/olderReport'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { averageLinesOf, packageCardsOf } from '@/domain/reports/packageReport'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { periodChoiceOf } from '@/features/reports/periodChoice'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { getLastWeekRange, getPeriodBefore, today } from '@/utils/DateUtils'

export type PackagePeriod = PeriodType.Week | PeriodType.Month | PeriodType.Year

const EARLIEST = '2020-02-01'

/** `types` are the record types that the report tells of, in its order. */
export function usePackageReport(periodType: PackagePeriod, userId: number, types: number[]) {
  const isWeek = periodType === PeriodType.Week
  const periodFrom = (start: string) => ({ date: start, endDate: isWeek ? getPeriodBefore(start, -6, PeriodType.Day) : '' })
  const latestStart = () => isWeek ? getLastWeekRange().split('至')[0] : getPeriodBefore(today.value, 1, periodType)
  const period = ref(periodFrom(latestStart()))
  /** Stays when another period is chosen. */
  const person = ref<ReportPerson>()

  const { answer: counts, status, choose: load, reload } = usePeriodAnswer(async (dates: typeof period.value) => {
    try {
      const { data } = await ApiModel.main.getHealthDataReport({ type: periodType, id: userId, ...dates })
      if (!data?.user || !data.percentage)
        throw new Error('The report lacks the person or the counts')
      person.value = data.user
      return data.percentage
    }
    catch (failure) {
      console.error('获取健康报告失败:', failure)
      throw failure
    }
  })

  function choose(start: string) {
    period.value = periodFrom(start)
    load(period.value)
  }

  if (userId) {
    load(period.value)
    keepCurrent(period, () => periodFrom(latestStart()), ({ date }) => choose(date))
  }

  return reactive({
    period,
    periodText: computed(() => [period.value.date, period.value.endDate].filter(Boolean).join('至')),
    periodChoice: () => periodChoiceOf(periodType, { min: EARLIEST }),
    person,
    history: computed(() => [person.value?.tumour, person.value?.historyName, person.value?.other].filter(Boolean).join(',') || '--'),
    content: computed(() => counts.value && { averages: averageLinesOf(counts.value, types), cards: packageCardsOf(counts.value, types) }),
    status,
    choose,
    reload,
  })
}
