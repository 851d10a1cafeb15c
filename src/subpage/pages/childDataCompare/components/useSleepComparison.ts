import type { SleepCompareAnswer, SleepCompareStats } from '@/domain/compare/compareAnswers'
import { ApiModel } from '@/api/model'
import { buildSleepCompareData, minutesSlept } from '@/domain/compare/reportTables'
import { sleepSegmentsOf } from '@/domain/sleep/sleepSegments'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { profileOf } from '@/features/account/personOf'
import { useComparison } from '@/features/compare/useComparison'
import { splitMinutes } from '@/utils/numbers'
import { sleepStackOption } from './sleepStackOption'

/** The watch of the one who slept says what a code means. */
function nightOf(stats?: SleepCompareStats | null, watchModel?: string | null) {
  const segments = sleepSegmentsOf(stats?.value ?? [], watchModel)
  const [hours, minutes] = splitMinutes(Math.round(minutesSlept(stats?.model)))
  return { segments, total: segments.length ? `${hours}小时${String(minutes).padStart(2, '0')}分` : '' }
}

export type Night = ReturnType<typeof nightOf>

function nightsOf({ sleepMap, sleepCompareMap }: SleepCompareAnswer, watchModel?: string | null) {
  const nights = [sleepMap, sleepCompareMap].map(stats => nightOf(stats, watchModel))
  return nights.some(night => night.segments.length) ? nights : []
}

function stackOf({ sleepMap, sleepCompareMap }: SleepCompareAnswer, type: PeriodType) {
  const [chosen, compared] = [sleepMap?.list ?? [], sleepCompareMap?.list ?? []]
  return chosen.length || compared.length ? sleepStackOption(chosen, compared, type) : undefined
}

export function useSleepComparison(userId: number) {
  const comparison = useComparison(async (periods) => {
    const isDay = periods.type === PeriodType.Day
    const [{ data }, sleeper] = await Promise.all([ApiModel.main.getSleepComperaData({ ...periods, id: userId }), isDay ? profileOf(userId) : undefined])
    const answer = data ?? {}
    return {
      nights: sleeper ? nightsOf(answer, sleeper.deviceType) : [],
      stack: isDay ? undefined : stackOf(answer, periods.type),
      table: buildSleepCompareData(answer, periods),
      conclusion: answer.comprehensiveContent ?? '',
    }
  })
  comparison.load()
  return comparison
}
