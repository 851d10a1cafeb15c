/*
 * Runs the page of one Huawei heart rate alarm. It starts from the usual limit, switched off,
 * takes the real values from the page's query when that loads, and sends changes to the watch
 * through the kind's own `write`.
 */
import type { HuaweiHeartRateAlarm } from './heartRateAlarms'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { readJsonQuery, readQuery } from '@/utils/route'
import { alarmPageOf } from '../heartRateAlarm'
import { useSetting } from '../useSetting'

/** The page of one alarm, which gets its values from the page with both. */
export function useHeartRateAlarm(kind: HuaweiHeartRateAlarm) {
  const { title, name, usualLimit, write } = kind
  const { setting: alarm, isBusy, change } = useSetting({ name: `华为${title}`, initial: { isOn: false, limit: usualLimit }, write })

  onLoad((query) => {
    const given = readJsonQuery<Record<string, unknown>>(readQuery(query).params) ?? {}
    // A high alarm is given as `maxHeartRateAlarm` and `maxHeartRateAlarmVal`. Without the second
    // its limit is the usual 100, and without a query it is off as well.
    alarm.value = { isOn: !!given[name], limit: Number(given[`${name}Val`] ?? usualLimit) }
  })

  const view = computed(() => ({ ...alarmPageOf(kind, alarm.value.limit), isOn: alarm.value.isOn, isBusy: isBusy.value }))
  return { view, change }
}
