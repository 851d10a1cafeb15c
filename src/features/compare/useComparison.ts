import type { ComparePeriods } from '@/domain/compare/comparePeriods'
import { shallowRef, watch } from 'vue'
import { defaultPeriods } from '@/domain/compare/comparePeriods'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'

/**
 * Two periods, at first yesterday and the day before, and what `request` makes of them. Nothing is asked before `load`.
 * Charts show `current`, which a new choice empties. The table names its own periods, so it and its conclusion
 * show `last`, which stays until the next answer.
 */
export function useComparison<Answer extends object>(request: (periods: ComparePeriods) => Promise<Answer>) {
  const periods = shallowRef(defaultPeriods(PeriodType.Day))
  const { answer: current, status, choose: ask, reload: load } = usePeriodAnswer(() => request(periods.value))

  const last = shallowRef<Answer>()
  watch(current, answer => last.value = answer ?? last.value, { flush: 'sync' })

  function choose(chosen: ComparePeriods) {
    periods.value = chosen
    return ask(chosen)
  }

  keepCurrent(periods, () => defaultPeriods(periods.value.type), choose)

  return { periods, current, last, status, choose, load }
}
