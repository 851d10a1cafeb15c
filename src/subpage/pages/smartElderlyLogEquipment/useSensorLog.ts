import { onLoad, onPullDownRefresh, onReachBottom } from '@dcloudio/uni-app'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { usePagedList } from '@/hooks/usePagedList'
import { usePageTimer } from '@/hooks/usePageTimer'
import { readQuery } from '@/utils/route'

export function useSensorLog() {
  let deviceId = ''
  const log = usePagedList(page => ApiModel.main.findDevicePushLogPage({ ...page, deviceId }).catch(toastFailure('获取设备日志失败')), 10)
  const timer = usePageTimer()

  onLoad((query) => {
    deviceId = readQuery(query).id ?? ''
    log.reload()
  })
  onReachBottom(log.loadMore)
  onPullDownRefresh(() => {
    log.reload()
    timer.after(1000, () => uni.stopPullDownRefresh())
  })

  return log
}
