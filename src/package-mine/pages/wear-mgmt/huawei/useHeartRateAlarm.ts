import type { HeartRateAlarmKind } from './heartRateAlarms'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { readJsonQuery, readQuery } from '@/utils/route'
import { subjects } from '../subjects'
import { useSetting } from '../useSetting'

/** The page of one alarm, which gets its values from the page with both. */
export function useHeartRateAlarm({ title, name, textOf, usualLimit, limitLabel, choices, note, write }: HeartRateAlarmKind) {
  const { setting: alarm, isBusy, change } = useSetting({ name: `华为${title}`, initial: { isOn: false, limit: usualLimit }, write })

  onLoad((query) => {
    const given = readJsonQuery<Record<string, unknown>>(readQuery(query).params) ?? {}
    alarm.value = { isOn: !!given[name], limit: Number(given[`${name}Val`] ?? usualLimit) }
  })

  /** What `ThresholdPage` shows. */
  const view = computed(() => ({
    subject: subjects.heartRate,
    title,
    text: textOf(alarm.value.limit),
    ...alarm.value,
    limitLabel,
    unit: '次/分钟',
    choices,
    notes: [note],
    isBusy: isBusy.value,
  }))

  return { view, change }
}
