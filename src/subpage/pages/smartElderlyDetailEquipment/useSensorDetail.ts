import type { ElderlyCareDevice, SensorAction } from '@/domain/care/sensors'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { sensorTraits } from '@/domain/care/sensors'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageShown } from '@/hooks/usePageShown'
import { openPage, readQuery } from '@/utils/route'

export const ACTIONS: Record<SensorAction, { text: string, icon: string, page: string, query?: (device: ElderlyCareDevice) => object }> = {
  alarms: { text: '报警设置', icon: 'i-tabler-bell', page: 'smartElderlyConfigEquipment', query: device => ({ warningsettinglist: device.warningSettingList }) },
  live: { text: '实时监测', icon: 'i-tabler-activity-heartbeat', page: 'smartElderlyDetectionEquipment' },
  sleep: { text: '睡眠报告', icon: 'i-tabler-moon', page: 'smartElderlySleepEquipment' },
  sos: { text: '参数设置', icon: 'i-tabler-settings', page: 'smartElderlyParamsEquipment', query: device => ({ data: device.paramSetting }) },
}

export function useSensorDetail() {
  let id = ''
  const { data: device, status, load } = useLoaded(() => ApiModel.main.getOneDeviceInfo({ id }))
  onLoad(query => id = readQuery(query).id ?? '')
  onShow(load)

  // The settings pages get their values from here and send all of them back. So what they saved is taken over at once:
  // after a reload that failed or is still under way, their next save would bring the former values back.
  const isShown = usePageShown()
  useAppEvent('careSensorSaved', (saved) => {
    if (saved.id !== id)
      return
    device.value &&= { ...device.value, ...saved }
    // The user came back before the save ended, so the reload of that show may still answer with the former values.
    if (isShown.value)
      load()
  })

  const open = (page: string, query?: object) => openPage(`/subpage/pages/${page}/${page}`, { id, ...query })

  return {
    device,
    traits: computed(() => device.value && sensorTraits(device.value)),
    status,
    load,
    openAction: (action: SensorAction) => open(ACTIONS[action].page, ACTIONS[action].query?.(device.value!)),
    openLog: () => open('smartElderlyLogEquipment'),
  }
}
