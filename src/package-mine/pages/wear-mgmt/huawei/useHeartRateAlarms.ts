/*
 * Reads the two heart-rate alarms of a Huawei watch in one go and turns them into rows for the
 * page. The reads are joined by `Promise.all`, so one that fails fails the whole load.
 */
import type { FeatureRow } from '../featureRow'
import { computed } from 'vue'
import { loadOnShow } from '@/hooks/loadOnShow'
import { openPage } from '@/utils/route'
import { stateText } from '../featureRow'
import { alarmRowOf } from '../heartRateAlarm'
import { useSetting } from '../useSetting'
import { bradycardia, readAlarm, tachycardia } from './heartRateAlarms'

const kinds = [tachycardia, bradycardia]

export function useHeartRateAlarms() {
  const { setting: alarms, status, isBusy, load } = useSetting({ name: '华为心率预警配置', read: () => Promise.all(kinds.map(readAlarm)) })

  loadOnShow(() => {
    // An alarm's page may have changed it.
    if (!isBusy.value)
      alarms.value = undefined
    load()
  })

  const rows = computed(() => alarms.value?.map(({ isOn, limit }, index): FeatureRow => {
    // `Promise.all` answers in the order of `kinds`, so the index pairs a reading with its kind.
    const kind = kinds[index]
    return {
      ...alarmRowOf(kind, limit),
      isOn,
      status: stateText(isOn),
      // The parameter names come from the kind: a `name` of `x` gives `x` and `xVal`.
      tap: () => openPage(`/package-mine/pages/wear-mgmt/${kind.page}`, { params: { [kind.name]: isOn, [`${kind.name}Val`]: limit } }),
    }
  }))

  return { rows, status, load }
}
