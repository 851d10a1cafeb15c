import type { HuaweiWatchManager } from '@/bluetooth/huawei/HuaweiWatchManager'
import { ApiModel } from '@/api/model'
import { bluetoothLogger } from '@/bluetooth/logger'
import { connectWatch, unbindWatchDevice, watchInvoker } from '@/bluetooth/runtime'
import { huaweiModelIn } from '@/domain/devices/watchEntry'
import { useUserStore } from '@/store/modules/user'
import { toast } from '@/utils/toast'
import { isAndroid } from '@/utils/tools/system'

export interface WatchToPair {
  name: string
  /** The phone's id for it: the address on Android only. */
  deviceId: string
}

const askDriver = watchInvoker<HuaweiWatchManager>()
const announce = () => toast('配对成功', { mask: true })

/** Connects the watch, which asks for the confirmations, and gives the wear kit's record of it. */
async function pairWithPhone({ name, deviceId }: WatchToPair) {
  await connectWatch({ deviceId, deviceName: name, uuid: deviceId, watchType: 0, deviceType: huaweiModelIn(name) || 'HUAWEI_10', isPairing: true })
  const list = await askDriver({ method: 'getDeviceList' }).catch(async (failure) => {
    await unbindWatchDevice(deviceId).catch(error => bluetoothLogger.error('获取Huawei配对设备失败后解绑失败', { name, deviceId, error }))
    throw failure
  })
  const paired = list?.message?.find(({ DeviceName }) => DeviceName === name)
  if (!paired)
    await unbindWatchDevice(deviceId)
  return paired
}

/** Pairs a Huawei watch and binds it or, without `isBind`, records this phone's id for the bound one. Never rejects. */
export async function pairWatch(watch: WatchToPair, isBind: boolean) {
  const { deviceId } = watch
  const user = useUserStore()
  bluetoothLogger.log('正在绑定华为设备', { ...watch })
  const paired = await pairWithPhone(watch).catch(error => void bluetoothLogger.error('绑定华为设备失败', { ...watch, error }))
  if (!paired)
    return false

  try {
    if (isBind)
      await ApiModel.device.BindDevice({ watchName: paired.DeviceName, deviceCode: paired.DeviceSn, mac: paired.DeviceMac, identifier: isAndroid() ? paired.DeviceMac : deviceId })
    else
      await ApiModel.main.updateUserInfo({ id: user.userInfo.id, imei: deviceId }).then(announce)
    await user.getUserSettings()
  }
  catch {
    // The runtime logs its own failure.
    unbindWatchDevice(deviceId).catch(() => {})
    return false
  }
  askDriver({ method: 'completePairing' }).catch(error => bluetoothLogger.error('Huawei配对完成后初始化设备失败', { ...watch, error }))
  if (isBind)
    announce()
  return true
}
