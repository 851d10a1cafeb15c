import type { ListedPeriod, PeriodKind } from '@/components/pickers/periodKinds'
import type { DateValue } from '@/utils/DateUtils'
import dayjs from 'dayjs'
import { computed, onMounted, ref, watch } from 'vue'
import { offeredKinds } from '@/components/pickers/periodKinds'
import { isOwn } from '@/features/account/personOf'
import { keepCurrent } from '@/hooks/keepCurrent'
import { getMonthStartBefore, getWeekBounds, getWeekdayName, getWeekOptions, parseDateValue, toDateText, today } from '@/utils/DateUtils'
import { readUserInfoBean } from '@/utils/session'

export interface PeriodDetail {
  type: PeriodKind
  text: string
  /** "2026-03-09" for a day or a week, "2026-03" for a month, "2026" for a year. */
  startDate: string
  endDate: string
  value: [startDate: string, endDate: string]
}

interface DateTimeChooseProps {
  userId?: number | string
  type: PeriodKind
  showDay: boolean
  showWeek: boolean
  showMonth: boolean
  showYear: boolean
  minDate: number
  weekCount: number
  maxDate: number
}

const DAY_TEXT = 'YYYY年M月D日'

/** The period of this kind in which the moment lies. */
export function periodDetail(type: PeriodKind, moment: DateValue): PeriodDetail {
  const date = dayjs(moment)
  const detail = (text: string, startDate: string, endDate = startDate): PeriodDetail => ({ type, text, startDate, endDate, value: [startDate, endDate] })
  switch (type) {
    case 'day': return detail(`${date.format(DAY_TEXT)}（${getWeekdayName(date)}）`, toDateText(date))
    case 'month': return detail(date.format('YYYY年M月'), date.format('YYYY-MM'))
    case 'year': return detail(date.format('YYYY年'), date.format('YYYY'))
    case 'week': {
      const { startOfWeek: monday, endOfWeek: sunday } = getWeekBounds(date)
      return detail(`${monday.format(DAY_TEXT)} - ${sunday.format(sunday.isSame(monday, 'year') ? 'M月D日' : DAY_TEXT)}`, toDateText(monday), toDateText(sunday))
    }
  }
}

/** Nothing of the user was measured before his watch was activated. Of a member that day isn't known. */
function earliestDay(kind: PeriodKind, userId?: number | string) {
  const limits = { day: '1970-01-01', week: '1970-01-01', month: toDateText(getMonthStartBefore(24)), year: `${Number(today.value.slice(0, 4)) - 9}-01-01` }
  const activation = dayjs(parseDateValue(isOwn(userId) ? readUserInfoBean()?.user?.actTime : undefined))
  return activation.isAfter(limits[kind]) ? toDateText(activation) : limits[kind]
}

export function useDateTimeChoose(props: DateTimeChooseProps, onChange: (detail: PeriodDetail) => void) {
  const kinds = computed(() => offeredKinds({ day: props.showDay, week: props.showWeek, month: props.showMonth, year: props.showYear }))
  const offered = (wanted: PeriodKind) => kinds.value.includes(wanted) ? wanted : kinds.value[0] ?? 'day'

  const kind = ref(offered(props.type))
  /** Any moment of the chosen period. It outlives a change of kind: after a day in May, the month is May. */
  const latest = () => props.maxDate ? [today.value, toDateText(props.maxDate)].sort()[0] : today.value
  const anchor = ref(latest())
  const detail = computed(() => periodDetail(kind.value, anchor.value))
  const earliest = computed(() => props.minDate ? toDateText(props.minDate) : earliestDay(kind.value, props.userId))

  const weeks = computed(() => kind.value === 'week'
    ? getWeekOptions(today.value, props.weekCount || 52)
        .filter(({ value: [monday] }) => monday >= earliest.value)
        .map(({ value: [monday] }): ListedPeriod => ({ text: periodDetail('week', monday).text, start: monday }))
    : undefined)

  function switchTo(next: PeriodKind) {
    if (next === kind.value)
      return
    kind.value = next
    onChange(detail.value)
  }

  function pick(start: string) {
    // The earliest month or year may begin before the earliest day, on which a change of kind must not land.
    anchor.value = earliest.value.startsWith(start) ? earliest.value : start
    onChange(detail.value)
  }

  onMounted(() => onChange(detail.value))
  keepCurrent(anchor, latest, (day) => {
    const { startDate } = detail.value
    anchor.value = day
    if (startDate !== detail.value.startDate)
      onChange(detail.value)
  })
  watch(() => props.type, type => switchTo(offered(type)))

  return { kinds, detail, earliest, weeks, switchTo, pick }
}
