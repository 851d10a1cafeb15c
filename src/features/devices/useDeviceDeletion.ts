import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { explainFailure } from '@/api/failure'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'

export const DELETE_QUESTION: ShowModalOptions = { content: '删除后将无法使用设备的相关服务，是否确认删除？', confirmText: '确认删除' }

/** Long enough to read the toast of a page that is about to close. */
export const READING_TIME_MS = 1500

/** Deletes the record of a formerly bound device, says how that went, and leaves the page. It stays locked once the record is gone. */
export function useDeviceDeletion(request: () => Promise<unknown>, leave = leavePage) {
  const goOn = useWayOut()

  return useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    try {
      await request()
    }
    catch (failure) {
      unlock()
      return explainFailure(failure, '网络异常，请稍后重试')
    }
    toast('删除成功', { icon: 'success' })
    goOn(leave, READING_TIME_MS)
  })
}
