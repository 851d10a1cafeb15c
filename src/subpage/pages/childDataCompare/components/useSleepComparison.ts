import type { SleepCompareAnswer, SleepCompareStats } from '@/domain/compare/compareAnswers'
import { ApiModel } from '@/api/model'
import { buildSleepCompareData, minutesSlept } from '@/domain/compare/reportTables'
import { sleepSegmentsOf } from '@/domain/sleep/sleepSegments'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { useComparison } from '@/features/compare/useComparison'
import { appCache } from '@/utils/cache'
import { splitMinutes } from '@/utils/numbers'
import { sleepStackOption } from './sleepStackOption'

function nightOf(stats?: SleepCompareStats | null) {
  // The user's own watch says what a code means, also in a family member's night.
  const segments = sleepSegmentsOf(stats?.value ?? [], (appCache.get('user-info') || undefined)?.deviceType)
  const [hours, minutes] = splitMinutes(Math.round(minutesSlept(stats?.model)))
  return { segments, total: segments.length ? `${hours}小时${String(minutes).padStart(2, '0')}分` : '' }
}

export type Night = ReturnType<typeof nightOf>

function nightsOf({ sleepMap, sleepCompareMap }: SleepCompareAnswer) {
  const nights = [sleepMap, sleepCompareMap].map(nightOf)
  return nights.some(night => night.segments.length) ? nights : []
}

function stackOf({ sleepMap, sleepCompareMap }: SleepCompareAnswer, type: PeriodType) {
  const [chosen, compared] = [sleepMap?.list ?? [], sleepCompareMap?.list ?? []]
  return chosen.length || compared.length ? sleepStackOption(chosen, compared, type) : undefined
}

export function useSleepComparison(userId: number) {
  const comparison = useComparison(async (periods) => {
    const answer = (await ApiModel.main.getSleepComperaData({ ...periods, id: userId })).data ?? {}
    const isDay = periods.type === PeriodType.Day
    return {
      nights: isDay ? nightsOf(answer) : [],
      stack: isDay ? undefined : stackOf(answer, periods.type),
      table: buildSleepCompareData(answer, periods),
      conclusion: answer.comprehensiveContent ?? '',
    }
  })
  comparison.load()
  return comparison
}
