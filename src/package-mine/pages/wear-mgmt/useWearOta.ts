import { ref } from 'vue'
import { toast } from '@/utils/toast'

/** What "在线升级" shows and does. No watch can be upgraded yet. */
export function useWearOta() {
  return {
    isNewFirmwareVersion: ref(false),
    handleOtaUpgrade: () => toast('当前设备暂不支持在线升级'),
  }
}
