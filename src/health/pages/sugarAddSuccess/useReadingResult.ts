import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { recordKinds } from '@/domain/records/records'
import { isOwn } from '@/features/account/personOf'
import { recordListRoute } from '@/features/records/RecordList/links'
import { holdsAbnormalFigure } from '@/features/records/result/abnormalFigures'
import { figureRowsOf } from '@/features/records/result/figureRows'
import { gradedReadingOf } from '@/features/records/result/gradedReading'
import { useRecommendedGoods } from '@/features/records/result/useRecommendedGoods'
import { useGlucoseTargets } from '@/features/vitals/glucoseTargets'
import { restoreOwnRanges } from '@/features/vitals/useNormalRanges'
import { resultShareCard } from '@/health/components/result/resultShareCard'
import { usePageQuery } from '@/hooks/usePageQuery'
import { replacePage } from '@/utils/route'

export function useReadingResult() {
  const query = usePageQuery()
  const { targets, load: loadTargets } = useGlucoseTargets()
  const reading = computed(() => {
    const given = query.value ?? {}
    const graded = gradedReadingOf(given, 'health', isOwn(given.userId) ? targets.value : [])
    return {
      ...graded,
      figure: (graded.isGlucose ? [given.value] : [given.value, given.low]).map(value => value || '--').join('/'),
      unit: recordKinds[graded.kind].unit,
      rows: [...figureRowsOf(graded.kind, given), { label: '测量时间', value: given.time }],
      isAbnormal: graded.grade ? graded.grade.text !== '正常' : holdsAbnormalFigure(graded.kind, given),
    }
  })

  const { isOffered, advice, goods, balance, load } = useRecommendedGoods()
  onLoad(() => {
    if (isOwn(query.value?.userId))
      restoreOwnRanges()
    load(reading.value.isGlucose)
    if (reading.value.isGlucose)
      loadTargets()
  })

  return {
    reading,
    advice: computed(() => isOffered ? query.value?.tips || advice.value : ''),
    goods,
    balance,
    shareCard: () => resultShareCard(Number(query.value?.type), reading.value.kind),
    openRecords: () => replacePage(recordListRoute(reading.value.kind), { type: reading.value.kind, userId: query.value?.userId }),
  }
}
