import type { ReservationProject, ReservationTimeSlots } from '@/domain/membership/appointments'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { refusalText } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { buildReservationDays, NO_PROJECT, weekNum, WITH_OWN_BUTLER } from '@/domain/membership/appointments'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { today } from '@/utils/DateUtils'
import { openPage, openPageWith, replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

/** Who can be booked, and when. */
async function askTerms() {
  const [{ data: butlers }, { data: rule }] = await Promise.all([ApiModel.main.getStewardInfo(), ApiModel.setting.getReservationRule()])
  if (!rule)
    throw new Error('没有预约规则')
  return { data: { butler: butlers?.[0], rule } }
}

export function useBooking() {
  const { data: terms, status, load } = useLoaded(askTerms)
  const days = computed(() => terms.value ? buildReservationDays(terms.value.rule, today.value) : [])
  const project = ref<ReservationProject>({ id: null, projectName: '请选择预约项目' })
  const remark = ref('')
  const day = ref('')
  /** Undefined until he chooses; empty when his slot has been taken. */
  const chosenSlot = ref<string>()
  const daySlots = useLoaded(async (): Promise<{ data: ReservationTimeSlots }> => {
    const { data } = await ApiModel.setting.getReservationTimeSettings({ date: day.value })
    return { data: data ?? {} }
  })

  const slots = computed(() => (daySlots.data.value?.timeSlot ?? []).map(time => ({ time, disabled: !!daySlots.data.value?.removeTimeSlot?.includes(time) })))
  const slot = computed(() => chosenSlot.value ?? slots.value.find(({ disabled }) => !disabled)?.time)

  /** Such as "今天 06.17 15:30". */
  const chosenTime = computed(() => {
    const { label = '', date = day.value } = days.value.find(({ time }) => time === day.value) ?? {}
    return slot.value && `${label} ${date} ${slot.value}`.trim()
  })

  /** The former day's slots go at once: one of them could be booked for this day. */
  function chooseDay(chosen: string) {
    day.value = chosen
    chosenSlot.value = undefined
    daySlots.data.value = undefined
    daySlots.status.value = 'loading'
    return daySlots.load()
  }

  async function chooseFirstDay() {
    day.value = ''
    const first = days.value.find(({ disabled }) => !disabled)
    if (first)
      await chooseDay(first.time)
  }

  async function start() {
    await load()
    await chooseFirstDay()
  }
  onLoad(start)
  // Yesterday can't be booked. The strip scrolls to the chosen day, so it must have its new days by then.
  onOwnerEnd(watch(today, () => day.value < today.value && chooseFirstDay(), { flush: 'post' }))
  useAppEvent('orderMajordomServiceSelected', chosen => project.value = chosen)

  function openCalendar() {
    const selected = (chosen: string) => chosen !== day.value && chooseDay(chosen)
    openPageWith('/setting/pages/orderMajordomSelectDate/index', 'init', { reservationSettings: terms.value!.rule, selectedDate: day.value }, { selected })
  }

  /** What still keeps the user from booking. */
  function findProblem() {
    if (!day.value)
      return '暂无可预约时间段'
    if (!daySlots.data.value)
      return '预约时间尚未加载，请稍后重试'
    if (slot.value)
      return ''
    return slots.value.some(({ disabled }) => !disabled) ? '请选择预约时间' : '今天暂无可预约时间段'
  }

  /** The booking whose answer was lost: it may be his own that has taken its slot, also when a second try is refused. */
  let unanswered = ''

  /** Another time in its place would be booked at his next tap. */
  async function letGoOfTakenSlot(date: string) {
    const asked = slot.value
    chosenSlot.value = asked
    await daySlots.load()
    if (slot.value !== asked || slots.value.some(({ time, disabled }) => time === asked && !disabled))
      return
    chosenSlot.value = ''
    if (unanswered === date)
      toast('未收到预约结果，请先查看“我的预约”', { duration: 3000 })
  }

  const goOn = useWayOut()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = findProblem()
    if (problem)
      return toast(problem)
    const { id, projectName, serviceTime } = project.value
    if (id === null) {
      uni.pageScrollTo({ scrollTop: 0 })
      return toast('请选择预约项目')
    }

    lock()
    const isWithoutProject = id === NO_PROJECT.id
    const date = `${day.value} ${slot.value}`
    const answer = await ApiModel.setting.addMajordomTime({
      butlerId: terms.value?.butler?.id ?? '',
      reservationDate: day.value,
      userId: storage.get('userId'),
      projectId: isWithoutProject ? null : id,
      startTime: `${slot.value}:00`,
      weekNum: weekNum(day.value),
      remark: remark.value,
      loading: { title: '正在预约', mask: true, delay: 0 },
    }).catch((failure) => {
      console.warn('预约失败', failure)
      if (!refusalText(failure))
        unanswered = date
    })
    if (answer?.data)
      return goOn(() => replacePage('/setting/pages/orderMajordomSuccess/index', { data: { projectName: isWithoutProject ? '' : projectName, serviceTime, date, remark: remark.value } }), 0, '预约成功')
    if (answer)
      toast('预约失败，请稍后重试')
    await letGoOfTakenSlot(date)
    unlock()
  })

  return {
    status,
    start,
    days,
    /** Shown only where the appointments are his. */
    butler: computed(() => terms.value?.rule.reservationType === WITH_OWN_BUTLER ? terms.value.butler : undefined),
    isAvailable: computed(() => !!terms.value && (terms.value.rule.reservationType !== WITH_OWN_BUTLER || !!terms.value.butler?.id)),
    project,
    remark,
    day,
    slots,
    slot,
    chosenTime,
    slotsStatus: daySlots.status,
    reloadSlots: daySlots.load,
    chooseDay,
    chooseSlot: (time: string) => chosenSlot.value = time,
    openProjects: () => openPage('/setting/pages/orderMajordomService/index'),
    openCalendar,
    submit,
  }
}
