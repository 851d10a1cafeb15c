import type { Ref } from 'vue'
import type { IotDeviceEntry, WatchDeviceEntry } from '@/domain/devices/deviceList'
import type { SnDeviceInfo } from '@/domain/devices/meters'
import type { Modal } from '@/hooks/useModalPromise'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { hasEmergencyContact } from '@/domain/account/user'
import { isBound } from '@/domain/devices/deviceList'
import { holderOf, MeterKind } from '@/domain/devices/meters'
import { isFourG } from '@/domain/devices/watchEntry'
import { emitAppEvent } from '@/events'
import { refuseUnusable } from '@/features/devices/refuseUnusable'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { isIOS } from '@/utils/tools/system'

/** `binding` is set while the device is being bound again. */
export type ListedWatch = WatchDeviceEntry & { binding?: boolean }
export type ListedMeter = IotDeviceEntry & { binding?: boolean }
export type ListedDevice = ListedWatch | ListedMeter

export const reconnect = () => emitAppEvent('watch-bluetooth-connect', { source: 'deviceList.reconnect', isTap: true })

function refusalOf(meter: SnDeviceInfo, ownId?: number) {
  const { userName, phone } = meter
  const holder = holderOf(meter, ownId)
  if (holder === 'butler')
    return '该设备已被管家绑定，请更换设备进行绑定'
  if (holder === 'self')
    return '您已绑定该设备，请更换设备进行绑定'
  if (holder === 'other')
    return `该设备已被“${userName || '其他用户'}”${phone ? `(${phone})` : ''}绑定，请更换设备进行绑定`
}

/** Binding a device of the list that was the user's before. */
export function useRebinding(watches: Ref<ListedWatch[]>, reload: () => unknown) {
  const dialog = ref<Modal>()
  const user = useUserStore()
  const goOn = useWayOut()
  const refuse = (content: string) => dialog.value?.showModal({ content, confirmText: '我知道了', showCancel: false })

  async function bind(entry: ListedDevice, request: Promise<unknown>) {
    entry.binding = true
    const hasWorked = await request.then(() => true, () => false)
    Object.assign(entry, { binding: false, bindStatus: hasWorked ? 1 : 0 })
    if (hasWorked) {
      toast('绑定成功', { mask: true })
      reload()
    }
    return hasWorked
  }

  async function rebindWatch(watch: ListedWatch) {
    if (isBound(watch) || watch.binding)
      return
    if (watches.value.some(isBound))
      return refuse('您已绑定了手表\n请先解绑后再绑定新表')
    if (!isFourG(watch) && await refuseUnusable(watch.deviceName))
      return
    if (!await dialog.value?.showModal({ content: '是否重新绑定该设备', confirmText: '绑定' }))
      return
    // The list may have been reloaded under the dialog.
    if (watches.value.some(isBound))
      return toast('当前已绑定设备，请解绑后再操作', { mask: true })

    const { deviceName, deviceCode, mac } = watch
    if (deviceName?.includes('HUAWEI'))
      return openPage('/package-mine/pages/device-pair/index', { deviceName, deviceId: mac, isScanStep: isIOS() })
    if (!await bind(watch, ApiModel.device.BindDevice({ deviceCode, identifier: deviceName, mac })))
      return
    if (!hasEmergencyContact(user.userInfo))
      goOn(() => openPage('/package-health-self/pages/improve-user-info/index'))
    reconnect()
  }

  async function rebindMeter(meter: ListedMeter) {
    if (isBound(meter) || meter.binding)
      return
    const { deviceCode: sn, deviceType } = meter
    const { data: found } = await ApiModel.device.FindDeviceBySn({ sn })
    if (!found)
      return toast('设备不存在', { mask: true })
    const refusal = refusalOf(found, user.userInfo?.id)
    if (refusal)
      return refuse(refusal)
    if (!await dialog.value?.showModal({ content: '是否确认绑定该设备？' }))
      return
    const { id } = user.userInfo
    if (await bind(meter, ApiModel.device.BindDeviceBySn({ sn, deviceType })) && Number(deviceType) === MeterKind.Scale)
      await user.refreshProfile({ id, bodyFatMac: meter.mac })
  }

  return { dialog, rebindWatch, rebindMeter }
}
