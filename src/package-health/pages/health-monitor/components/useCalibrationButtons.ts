import { wearsWatch } from '@/features/devices/wearsWatch'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

/** Without a watch there is nothing to calibrate, and the readings entered would be lost. */
export function useCalibrationButtons(userId: number | string) {
  const { trigger: open } = useSubmitGuard(async ({ lock, unlock }, page: string) => {
    lock()
    const shown = watchTopPage()
    try {
      const hasWatch = await wearsWatch(userId)
      if (!shown.isStillThere())
        return
      if (hasWatch)
        openPage(`/package-health/pages/${page}/index`, { userId })
      else
        toast('请先绑定手表。自测的数值可在健康打卡里记录')
    }
    catch (failure) {
      console.warn('获取用户信息失败', failure)
    }
    finally {
      unlock()
    }
  })

  return (label: string, page: string) => ({ label, run: () => open(page) })
}
