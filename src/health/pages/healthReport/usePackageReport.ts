import type { ReportPeriod } from './periods'
import type { ReportPerson } from '@/domain/reports/reportPerson'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { averageLinesOf, packageCardsOf } from '@/domain/reports/packageReport'
import { joinHistory } from '@/domain/reports/reportPerson'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { datesOf } from './periods'

/** `types` are the record types that the report tells of, in its order. */
export function usePackageReport({ type, initial }: ReportPeriod, userId: number, types: number[]) {
  const period = ref(initial())
  /** Stays when another period is chosen. */
  const person = ref<ReportPerson>()

  const { answer: counts, status, choose, reload } = usePeriodAnswer(async (dates: ReturnType<typeof datesOf>) => {
    try {
      const { data } = await ApiModel.main.getHealthDataReport({ type, id: userId, ...dates })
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

  function pick(picked: string | number) {
    period.value = String(picked)
    choose(datesOf(period.value))
  }

  if (userId)
    pick(period.value)

  return {
    period,
    dates: computed(() => datesOf(period.value)),
    person,
    medicalHistory: computed(() => joinHistory([person.value?.tumour, person.value?.historyName, person.value?.other])),
    report: computed(() => counts.value && { averages: averageLinesOf(counts.value, types), cards: packageCardsOf(counts.value, types) }),
    status,
    pick,
    reload,
  }
}
