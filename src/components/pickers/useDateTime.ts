/*
 * Keeps the chosen kind of period and its displayed text, and reports both to the host as one
 * selection. The text is the state that counts: `start` and the values of a selection are derived
 * from it. Mounting and switching tabs reset it to the current period and call `onTabChange`,
 * while picking sets it and calls `onConfirm`.
 */
import type { ListedPeriod, PeriodKind } from './periodKinds'
import { computed, onMounted, ref, watch } from 'vue'
import { keepCurrent } from '@/hooks/keepCurrent'
import { getWeekOptions, getYearList, today } from '@/utils/DateUtils'
import { offeredKinds, periodKindLabels } from './periodKinds'

export interface DateTimeSelection {
  /** Day: ["2026-03-09"]. Week: its first and last day. Month: ["2026-03-01"]. Year: [2026]. */
  value: (string | number)[]
  /** As the date line shows it. */
  text: string
  /** Of the chosen tab among `tabs`. */
  index: number
  tabs: { label: string, value: PeriodKind, show: true }[]
  tabsValue: PeriodKind
}

interface DateTimeProps {
  /** A change of it replaces the shown text, without an event. */
  initialDate?: string
  showDayTab: boolean
  showWeekTab: boolean
  showMonthTab: boolean
  showYearTab: boolean
}

const WEEK_COUNT = 101

export function useDateTime(props: DateTimeProps, { onTabChange, onConfirm }: Record<'onTabChange' | 'onConfirm', (selection: DateTimeSelection) => void>) {
  const weeks = computed(() => getWeekOptions(today.value, WEEK_COUNT))
  const lists = computed((): Partial<Record<PeriodKind, ListedPeriod[]>> => ({
    week: weeks.value.map(({ text, value: [start] }) => ({ text, start })),
    year: getYearList(today.value).map(year => ({ text: String(year), start: String(year) })),
  }))
  // Entry 0 of a list has to be the current period. Day and month have no list, and a month is cut
  // from today's date: "2026-03-15" gives "2026-03".
  const currentText = (kind: PeriodKind) => lists.value[kind]?.[0].text ?? (kind === 'day' ? today.value : today.value.slice(0, 7))

  const kinds = computed(() => offeredKinds({ day: props.showDayTab, week: props.showWeekTab, month: props.showMonthTab, year: props.showYearTab }))
  // Read once at setup: a later change of the show flags alters `kinds` but not this.
  const kind = ref<PeriodKind>(kinds.value[0] ?? 'day')
  const text = ref(currentText(kind.value))
  const list = computed(() => lists.value[kind.value])
  const start = computed(() => list.value?.find(period => period.text === text.value)?.start ?? text.value)

  function selection(): DateTimeSelection {
    // All four are built and one is used, so the NaN that a week's text gives for the year goes
    // nowhere. A week text outside the list yields an empty value.
    const values = {
      day: [text.value],
      week: [...weeks.value.find(week => week.text === text.value)?.value ?? []],
      month: [`${text.value}-01`],
      year: [Number(text.value)],
    }
    return {
      value: values[kind.value],
      text: text.value,
      index: kinds.value.indexOf(kind.value),
      tabs: kinds.value.map(value => ({ label: periodKindLabels[value], value, show: true })),
      tabsValue: kind.value,
    }
  }

  function switchTo(next: PeriodKind) {
    kind.value = next
    text.value = currentText(next)
    onTabChange(selection())
  }

  function pick(picked: string) {
    // A listed period arrives as its start and is kept as its text: "2024-04-08" becomes
    // "2024-04-08 至 2024-04-14". Without a match, as for days and months, the input itself is
    // kept.
    text.value = list.value?.find(period => period.start === picked)?.text ?? picked
    onConfirm(selection())
  }

  onMounted(() => switchTo(kind.value))
  keepCurrent(text, () => currentText(kind.value), () => switchTo(kind.value))
  // Not immediate, so a date present at mounting is not shown. An empty date leaves the text as it
  // was.
  watch(() => props.initialDate, date => text.value = date || text.value)

  return { kinds, kind, text, start, list, switchTo, pick }
}
