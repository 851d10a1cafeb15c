import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { clockInSource, isToday } from '@/domain/clockIn/entries'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { RESULT_PAGE } from '@/health/components/clockIn/clockInLinks'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useQueryDay } from '@/hooks/useQueryDay'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { formatNow, getPeriodBefore, getTimeStamp, isStartBeforeEnd } from '@/utils/DateUtils'
import { replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const DAY_SECONDS = 24 * 3600

type TimeRow = 'startTime' | 'endTime'

export function useAddSleep() {
  const query = usePageQuery()
  const form = reactive({ startTime: '', endTime: '', star: 0 })
  const isPicking = ref(false)
  const pickedRow = ref<TimeRow>('startTime')

  const day = useQueryDay()
  const wheels = computed(() => {
    const eve = getPeriodBefore(day.value, 1, 1)
    // An empty row opens near a usual night, which saves most of the turning.
    const usual = { startTime: `${eve} 22:00:00`, endTime: `${day.value} 06:00:00` }
    // Without an end the wheels go up to the present: no night of today has ended later.
    const max = isToday(day.value) ? undefined : `${day.value} 23:59:59`
    return { min: `${eve} 00:00:00`, max, value: form[pickedRow.value] || usual[pickedRow.value] }
  })

  function pick(row: TimeRow) {
    pickedRow.value = row
    isPicking.value = true
  }

  const goOn = useWayOut()
  /** After a success the form stays locked: it is about to go. */
  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!isStartBeforeEnd(form.startTime, form.endTime))
      return toast('开始时间需要早于结束时间')
    if (getTimeStamp(form.endTime) - getTimeStamp(form.startTime) >= DAY_SECONDS)
      return toast('睡眠时长需要少于24小时')
    const userId = Number(query.value?.userId) || storage.get('userId')!
    const sleep = { ...form, userId }
    lock()
    try {
      await ApiModel.main.addHealthSleep({ ...sleep, upType: clockInSource(userId, storage.get('userId')) })
      emitAppEvent('addDataRefresh-home')
      emitAppEvent('addDataRefresh-sleep')
      goOn(() => replacePage(RESULT_PAGE, { type: RecordType.Sleep, time: formatNow('YYYY-MM-DD HH:mm:ss'), ...sleep }), 0, '打卡成功')
    }
    catch (failure) {
      console.warn('睡眠打卡失败', failure)
      unlock()
    }
  })

  return { form, wheels, isPicking, pick, setTime: (time: string) => void (form[pickedRow.value] = time), isSaving, save }
}
