import type { FeatureRow } from '../featureRow'
import { onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { openPage } from '@/utils/route'
import { stateText } from '../featureRow'
import { subjects } from '../subjects'
import { useSetting } from '../useSetting'
import { bradycardia, readAlarm, tachycardia } from './heartRateAlarms'

const kinds = [tachycardia, bradycardia]

export function useHeartRateAlarms() {
  const { setting: alarms, status, isBusy, load } = useSetting({ name: '华为心率预警配置', read: () => Promise.all(kinds.map(readAlarm)) })

  onShow(() => {
    // An alarm's page may have changed it.
    if (!isBusy.value)
      alarms.value = undefined
    load()
  })

  const rows = computed(() => alarms.value?.map(({ isOn, limit }, index): FeatureRow => {
    const { title, icon, page, name, textOf } = kinds[index]
    return {
      label: title,
      detail: textOf(limit),
      icon,
      tint: subjects.heartRate.tint,
      isOn,
      status: stateText(isOn),
      tap: () => openPage(`/package-mine/pages/wear-mgmt/${page}`, { params: { [name]: isOn, [`${name}Val`]: limit } }),
    }
  }))

  return { rows, status, load }
}
