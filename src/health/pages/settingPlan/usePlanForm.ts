import type { PlanTime } from '@/domain/records/measuringPlan'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { MOST_PLAN_TIMES, planWeekdays } from '@/domain/records/measuringPlan'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

export const HOURS = Array.from({ length: 24 }, (_, hour) => String(hour).padStart(2, '0'))

export function usePlanForm() {
  const times = ref<PlanTime[]>([{ time: '' }])
  const weekdays = ref(planWeekdays.map(day => ({ ...day, isSelected: false })))
  const reminds = ref(true)

  onLoad((options) => {
    const { weeks = '', timesList, isOpen = '1' } = readQuery(options)
    const planned = readJsonQuery<(Partial<PlanTime> | null)[]>(timesList)
    if (Array.isArray(planned) && planned.length)
      times.value = planned.map(row => ({ ...row, time: String(row?.time ?? '') }))
    weekdays.value.forEach(day => day.isSelected = weeks.split(',').includes(day.key))
    reminds.value = isOpen === '1'
  })

  const canAddTime = computed(() => times.value.length < MOST_PLAN_TIMES)
  function addTime() {
    if (canAddTime.value)
      times.value.push({ time: '' })
    else
      toast('最多添加五个测量计划')
  }

  function removeTime(index: number) {
    if (times.value.length > 1)
      times.value.splice(index, 1)
  }

  const isPicking = ref(false)
  const pickedRow = ref<PlanTime>()
  function pickFor(row: PlanTime) {
    pickedRow.value = row
    isPicking.value = true
  }

  const goOn = useWayOut()
  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    const weeks = weekdays.value.filter(day => day.isSelected).map(day => day.key).join(',')
    if (!weeks)
      return toast('请选择测量频率')
    if (times.value.some(row => !row.time))
      return toast('请选择测量时间')
    lock()
    try {
      await ApiModel.main.saveBpMeasuringPlan({ weeks, isOpen: reminds.value ? 1 : 0, times: times.value })
    }
    catch {
      return unlock()
    }
    toast('添加成功', { icon: 'success' })
    emitAppEvent('refresh-plan', '')
    goOn(leavePage)
  })

  return {
    times,
    canAddTime,
    addTime,
    removeTime,
    isPicking,
    pickFor,
    pickedHour: computed(() => HOURS.indexOf(pickedRow.value?.time.slice(0, 2) ?? '')),
    setHour: (hour: number) => pickedRow.value!.time = `${HOURS[hour]}:00`,
    weekdays,
    reminds,
    save,
    isSaving,
  }
}
