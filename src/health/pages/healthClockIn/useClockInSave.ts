import { explainFailure } from '@/api/failure'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

interface ClockInSave {
  save: () => Promise<unknown>
  refresh: () => unknown
  /** Says whether it showed any. They take the place of the toast. */
  showPoints?: () => Promise<boolean>
  /** For when the back end gives no reason. */
  failureText?: string
}

/** The "打卡" of a view that saves without leaving the page. */
export function useClockInSave({ save, refresh, showPoints, failureText }: ClockInSave) {
  return useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    try {
      await save()
      refresh()
      emitAppEvent('addDataRefresh-home')
      emitAppEvent('clockin-initData')
      if (!await showPoints?.())
        toast('打卡成功', { icon: 'success' })
    }
    catch (failure) {
      console.warn('打卡失败', failure)
      if (failureText)
        explainFailure(failure, failureText)
    }
    finally {
      unlock()
    }
  }).trigger
}
