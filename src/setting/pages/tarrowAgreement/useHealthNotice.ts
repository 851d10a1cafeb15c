import type { Modal } from '@/hooks/useModalPromise'
import { onReady } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { emitAppEvent } from '@/events'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useReadingCountdown } from '@/hooks/useReadingCountdown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { leavePage } from '@/utils/leavePage'

export function useHealthNotice() {
  const dialog = ref<Modal>()
  const query = usePageQuery()
  const { secondsLeft, isOver, start } = useReadingCountdown(10)

  onReady(async () => {
    if (query.value?.isRead === 'false')
      await dialog.value?.showModal({ content: '请根据自己实际健康状况仔细阅读健康告知内容', showCancel: false })
    start()
  })

  const { trigger: answer } = useSubmitGuard(({ lock }, isHealthy: boolean) => {
    if (isHealthy && !isOver.value)
      return
    // A second tap would go back one page too far.
    lock()
    if (isHealthy)
      emitAppEvent('agreementConfirmed', { isRead: true, checked: true })
    leavePage()
  })

  return {
    dialog,
    isOver,
    confirmText: computed(() => isOver.value ? '符合要求' : `${secondsLeft.value}秒后符合要求`),
    confirm: () => answer(true),
    refuse: () => answer(false),
  }
}
