import type { SportItem } from '@/domain/clockIn/exercise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { explainFailure, toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { clockInSource, clockInTimeOn } from '@/domain/clockIn/entries'
import { kcalBurnt } from '@/domain/clockIn/exercise'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { RESULT_PAGE } from '@/health/components/clockIn/clockInLinks'
import { useLoaded } from '@/hooks/useLoaded'
import { useQueryDay } from '@/hooks/useQueryDay'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery, replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'

interface ChosenSport extends SportItem {
  totalMinu: number
  totalKcal: number
}

const DURATIONS = Array.from({ length: 12 }, (_, step) => (step + 1) * 10)

export function useAddExercise() {
  let userId: number
  const day = useQueryDay()
  const goOn = useWayOut()

  const { data: catalogue, status, load } = useLoaded<SportItem[]>(async () => {
    const { data } = await ApiModel.main.findSportsList({}).catch(toastFailure('获取运动列表失败'))
    return { data: data?.records ?? [] }
  }, [])

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId = Number.parseInt(query.userId ?? '') || storage.get('userId')!
    load()
  })

  const chosen = ref<ChosenSport[]>([])
  const isListOpen = ref(false)
  const placeOf = (sport: SportItem) => chosen.value.findIndex(({ id }) => id === sport.id)
  const sumOf = (field: 'totalMinu' | 'totalKcal') => chosen.value.reduce((sum, sport) => sum + sport[field], 0)

  const minutesSheet = reactive({ isOpen: false, sport: undefined as SportItem | undefined, options: DURATIONS.map(minutes => `${minutes}分钟`) })

  function askMinutes(sport: SportItem) {
    Object.assign(minutesSheet, { sport, isOpen: true })
  }

  function confirmMinutes(row: number) {
    const sport = minutesSheet.sport!
    const place = placeOf(sport)
    chosen.value[place < 0 ? chosen.value.length : place] = { ...sport, totalMinu: DURATIONS[row], totalKcal: kcalBurnt(sport, DURATIONS[row]) }
  }

  function remove(sport: SportItem) {
    chosen.value = chosen.value.filter(({ id }) => id !== sport.id)
    isListOpen.value &&= chosen.value.length > 0
  }

  // Once saved, the page stays locked until it has left.
  const { trigger: clockIn } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!chosen.value.length)
      return
    lock()
    const list = chosen.value.map(({ id, totalMinu }) => ({ sportId: id, minutes: totalMinu }))
    const time = clockInTimeOn(day.value)
    const motionList = chosen.value.map(({ name, imageUrl, totalKcal, totalMinu }) => ({ name, imageUrl, totalKcal, totalMinu }))
    try {
      await ApiModel.main.addHealthSports({ userId, upType: clockInSource(userId, storage.get('userId')), list, time })
    }
    catch (failure) {
      console.warn('打卡失败', failure)
      explainFailure(failure, '打卡失败')
      return unlock()
    }
    emitAppEvent('addDataRefresh-home')
    emitAppEvent('addDataRefresh-exercise')
    goOn(() => replacePage(RESULT_PAGE, { type: RecordType.Exercise, time, userId, motionList }), 0, '打卡成功')
  })

  return {
    catalogue,
    status,
    load,
    chosen,
    isChosen: (sport: SportItem) => placeOf(sport) >= 0,
    totals: computed(() => ({ count: chosen.value.length, minutes: sumOf('totalMinu'), kcal: sumOf('totalKcal') })),
    isListOpen,
    minutesSheet,
    askMinutes,
    confirmMinutes,
    remove,
    clockIn,
  }
}
