import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

interface ClockInSave {
  save: () => Promise<unknown>
  refresh: () => unknown
  /** Says whether it showed any. They take the place of the toast. */
  showPoints?: () => Promise<boolean>
  /** In place of the back end's own message. */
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
        toast(failureText)
    }
    finally {
      unlock()
    }
  }).trigger
}
