import type { PeriodDetail } from '@/components/pickers/useDateTimeChoose'
import { shallowRef, watch } from 'vue'
import { useLoaded } from '@/hooks/useLoaded'

/** The answer for the person and the period that are chosen. It is never that of another, not while loading nor after a failure. */
export function usePeriodAnswer<Answer>(userId: () => number | string, request: (period: PeriodDetail) => Promise<{ data: Answer | null }>) {
  const period = shallowRef<PeriodDetail>()
  const { data: answer, status, load } = useLoaded(() => request(period.value!))

  function choose(chosen: PeriodDetail) {
    period.value = chosen
    answer.value = undefined
    status.value = 'loading'
    return load()
  }

  watch(userId, () => period.value && choose(period.value))

  return { period, answer, status, choose, retry: load }
}
