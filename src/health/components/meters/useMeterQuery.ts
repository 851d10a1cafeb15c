import type { IotDeviceEntry } from '@/domain/devices/deviceList'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { readJsonQuery, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

/** Whom and which meter a page is about. Undefined until its query is read, which in WeChat is after the first render. */
export function useMeterQuery() {
  const opened = ref<{ userId?: number, deviceInfo?: IotDeviceEntry }>()
  onLoad((query) => {
    const { userId, deviceInfo } = readQuery(query)
    opened.value = { userId: Number(userId) || storage.get('userId'), deviceInfo: readJsonQuery(deviceInfo) }
  })
  return opened
}
