import type { ListedMeter, ListedWatch } from './useRebinding'
import type { UserBindDevices } from '@/domain/devices/deviceList'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { WATCH_TYPE } from '@/domain/account/user'
import { isBound } from '@/domain/devices/deviceList'
import { MeterKind } from '@/domain/devices/meters'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useAnswer } from '@/hooks/useAnswer'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { pageOfMeter } from './deviceLinks'
import { reconnect, useRebinding } from './useRebinding'

export function useDeviceList() {
  const watches = ref<ListedWatch[]>(appCache.get('wearable-device-list') || [])
  const meters = ref<ListedMeter[]>(appCache.get('health-iot-device-list') || [])
  const beds = ref(appCache.get('health-care-device-list') || [])
  const isEmpty = computed(() => !watches.value.length && !meters.value.length && !beds.value.length)
  const infraredRecordCount = useLoaded(() => ApiModel.device.GetInfraredRecordCount(), 0)
  const isShown = usePageShown()

  function take({ watchList, deviceList, bedList }: UserBindDevices = {}) {
    watches.value = (watchList ?? []).filter(watch => watch.deviceType !== 'U32')
    meters.value = deviceList ?? []
    // All mattresses have one name: the end of the serial number tells them apart.
    beds.value = (bedList ?? []).map(bed => ({ ...bed, deviceName: (bed.deviceName ?? '') + bed.deviceCode.slice(-5) }))
    appCache.set('wearable-device-list', watches.value)
    appCache.set('health-iot-device-list', meters.value)
    appCache.set('health-care-device-list', beds.value)
    infraredRecordCount.load()
  }

  const { status, load } = useAnswer(() => ApiModel.user.GetUserBindDevices({ userId: storage.get('user-id') }), take)
  loadOnShow(load)
  // A watch is unbound above this page, and the list may not be had again: it would refuse him a new one.
  const user = useUserStore()
  watch(() => user.userInfo.watchType, type => type === WATCH_TYPE.NONE && watches.value.forEach(entry => entry.bindStatus = 0))

  /** An infrared device's badge counts its reports. */
  function labelOf({ deviceType }: ListedMeter) {
    const hasFailed = status.value === 'failed' || infraredRecordCount.status.value === 'failed'
    return Number(deviceType) === MeterKind.Infrared ? `已生成${infraredRecordCount.data.value || (hasFailed ? '--' : 0)}份报告` : undefined
  }

  const { trigger: openMeter } = useSubmitGuard(async ({ lock, unlock }, meter: ListedMeter) => {
    lock()
    const page = await pageOfMeter(meter).finally(unlock)
    if (page && isShown.value)
      openPage(...page)
  })

  function addDevice() {
    openPage('/package-health-self/pages/choose-device-type/index', { isWatchBinded: watches.value.some(isBound) })
  }

  return { watches, meters, beds, isEmpty, status, load, labelOf, addDevice, openMeter, reconnect, ...useRebinding(watches, load) }
}
