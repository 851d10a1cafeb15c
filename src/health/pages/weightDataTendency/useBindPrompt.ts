import type { Modal } from '@/hooks/useModalPromise'
import { onReady } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { usePageQuery } from '@/hooks/usePageQuery'
import { openPage } from '@/utils/route'

/** Asks to bind a scale when the page was told that there is none. */
export function useBindPrompt() {
  const dialog = ref<Modal>()
  const query = usePageQuery()

  onReady(async () => {
    if (Number(query.value?.bodyFatScale) === 0 && await dialog.value?.showModal({ title: '绑定设备', content: '您当前未绑定设备，请绑定', confirmText: '去绑定', cancelText: '稍后再绑' }))
      openPage('/package-health/pages/bluetooth-scan/index', { type: 'IOT' })
  })

  return dialog
}
