import type { Ref } from 'vue'
import type { Modal } from '@/hooks/useModalPromise'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useAppEvent } from '@/hooks/useAppEvent'
import { setPermissionGuideHostMounted } from '@/utils/permissionNew/guide'

/** Every request gets one answer: false too when its popup is replaced, or goes with the page. */
export function useGuideHost(popup: Ref<Modal | undefined>) {
  useAppEvent('VARN_PERMISSION_GUIDE', async ({ title, content, confirmText, cancelText, showCancel, onResult }) => {
    const isConfirmed = !!popup.value && await popup.value.showModal({ title, content, confirmText, cancelText, showCancel: showCancel !== false })
    onResult?.(isConfirmed)
  })
  setPermissionGuideHostMounted(true)
  onOwnerEnd(() => setPermissionGuideHostMounted(false))
}
