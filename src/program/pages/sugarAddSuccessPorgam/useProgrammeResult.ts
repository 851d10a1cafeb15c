import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { recordKinds } from '@/domain/records/records'
import { emitAppEvent } from '@/events'
import { figureRowsOf } from '@/features/records/result/figureRows'
import { gradedReadingOf } from '@/features/records/result/gradedReading'
import { useRecommendedGoods } from '@/features/records/result/useRecommendedGoods'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { leavePage } from '@/utils/leavePage'
import { storage } from '@/utils/storage'

export function useProgrammeResult() {
  const query = usePageQuery()
  const reading = computed(() => {
    const given = query.value ?? {}
    const graded = gradedReadingOf(given, 'program')
    return { ...graded, heading: recordKinds[graded.kind].name, time: given.time, rows: figureRowsOf(graded.kind, given) }
  })

  const { isOffered, advice, goods, balance, load } = useRecommendedGoods()
  onLoad(() => load(reading.value.isGlucose))

  const { trigger: showRecords } = useSubmitGuard(({ lock }) => {
    lock()
    emitAppEvent('modifyDataRefresh-detail', 'modify-detail')
    leavePage()
  })

  return {
    reading,
    /** Not quite the opposite of the offer: with a points switch missing, neither shows. */
    showsUploaded: storage.get('storeStatus') !== 1 || storage.get('jfStatus') === 0 || storage.get('jfRuleStatus') === 1,
    /** An opener asks for the back end's advice with an empty `tips`. */
    advice: computed(() => !isOffered ? '' : query.value?.tips === '' ? advice.value : query.value?.tips),
    goods,
    balance,
    showRecords,
  }
}
