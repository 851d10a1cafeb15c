import { ApiModel } from '@/api/model'
import { UNBIND_REASON } from '@/bluetooth/driver/contract'
import { disconnectWatch, unbindWatchDevice } from '@/bluetooth/runtime'
import { NO_WATCH } from '@/domain/account/user'
import { useUserStore } from '@/store/modules/user'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

/**
 * Takes the user's watch off his account and says how that went; false when the back end declines.
 * With `resetMac` the watch itself is told too. Nothing waits for the watch.
 */
export async function unbindWatch(resetMac?: string) {
  const id = storage.get('user-id')
  const { data: isUnbound, msg } = await ApiModel.device.UnbindDevice()
  if (!isUnbound) {
    toast(msg || '解绑失败')
    return false
  }
  toast('解绑成功', { icon: 'success' })
  // The link ends either way: a watch that is still linked is found by no scan.
  const release = resetMac === undefined ? disconnectWatch({ reason: UNBIND_REASON }) : unbindWatchDevice(resetMac)
  release.catch(failure => console.error('解绑手表蓝牙设备失败', failure))
  useUserStore().refreshProfile({ id, ...NO_WATCH })
  return true
}
