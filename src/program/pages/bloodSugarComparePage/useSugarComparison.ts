/*
 * Holds the two compared periods and asks the back end for their figures. Once the page is open, a
 * change of period goes through choose, which stores the periods and then asks; the answer becomes
 * the chart, the table and the conclusion. onLoad only sets the opening state: the first request
 * is left to onShow, which runs after it and again on a return to the page.
 */
import type { PeriodKind } from '@/components/pickers/periodKinds'
import type { ComparePeriods, CompareSide } from '@/domain/compare/comparePeriods'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { withPeriod } from '@/domain/compare/comparePeriods'
import { BloodSugarType } from '@/domain/records/glucoseReports'
import { PeriodType, periodTypes } from '@/domain/vitals/metricCodes'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { PERIOD_KINDS, periodAround } from '@/program/utils/sugarPeriods'
import { today } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'
import { sugarCompareChartOf, sugarCompareTableOf } from './sugarComparison'

const NOTHING_CHOSEN: ComparePeriods = { type: PeriodType.Day, date: '', endDate: '', compareDate: '', compareEndDate: '' }

/** The period that is running, and the one before it. */
const currentPeriods = (kind: PeriodKind) => withPeriod({ ...NOTHING_CHOSEN, type: periodTypes[kind] }, 'chosen', periodAround(kind, today.value).start)

export function useSugarComparison() {
  let userId = ''
  let bloodSugarType: BloodSugarType | string = BloodSugarType.Continuous
  const periods = shallowRef(NOTHING_CHOSEN)
  // The types count from 1 and the list from 0.
  const kind = computed(() => PERIOD_KINDS[periods.value.type - 1])

  // The table does not name its periods, so it goes with the chart when others are chosen.
  const { answer: comparison, status, choose: ask, reload } = usePeriodAnswer(async (_: void) => {
    // Taken before the wait: the periods may change while the request runs, and the chart must be
    // laid out for those that were asked.
    const asked = periods.value
    const answer = (await ApiModel.programNet.findBloodSugarHealthCompareData({ userId, ...asked, tagType: 1, bloodSugarType })).data ?? {}
    return { chartData: sugarCompareChartOf(answer, asked), groups: sugarCompareTableOf(answer), conclusion: answer.comprehensiveContent ?? '' }
  })

  function choose(chosen: ComparePeriods) {
    // Must come before the request, which reads its dates from here.
    periods.value = chosen
    ask()
  }

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId = query.userId ?? ''
    // An empty value in the query keeps the default as well.
    bloodSugarType = query.bloodSugarType || bloodSugarType
    const opening = PERIOD_KINDS[Number(query.selectDateMode) - 1]
    if (opening)
      periods.value = currentPeriods(opening)
  })
  onShow(reload)
  keepCurrent(periods, () => currentPeriods(kind.value), choose)

  return {
    periods,
    kind,
    comparison,
    status,
    reload,
    switchTo: (chosen: PeriodKind) => choose(currentPeriods(chosen)),
    // Any moment in a period will do: for weeks, 2025-05-10 leads to the start 2025-05-05.
    pick: (side: CompareSide, moment: string) => choose(withPeriod(periods.value, side, periodAround(kind.value, moment).start)),
  }
}
