/*
 * Links a page with the user's watch in both directions. Reports from the watch reach the caller
 * only while the page is shown, and requests to the watch go out either as an app event, which
 * asks for a connection, or as a direct upload. `askForNewReadings` returns at once and only logs
 * an upload that fails.
 */
import { reportWatchData } from '@/bluetooth/runtime'
import { WATCH_TYPE } from '@/domain/account/user'
import { WatchConnectState } from '@/domain/watch/connectState'
import { emitAppEvent } from '@/events'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePageShown } from '@/hooks/usePageShown'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'

/** What the tab asks of the user's watch. A hidden tab ignores reports: its next show loads everything. */
export function useWatchRequests(onReported: () => unknown) {
  const isShown = usePageShown()
  useAppEvent('reportDataSuccess', () => isShown.value && onReported())

  const connect = (source: string, isTap?: boolean) => emitAppEvent('watch-bluetooth-connect', { source, isTap })

  function askForNewReadings(isSelf: boolean) {
    // The store and the cache are read at each call, so the choice follows the present state. In
    // any connection state but these two nothing is asked.
    const { connectStatus } = useWatchStatusStore()
    const { watchType } = appCache.get('user-info') || {}
    if (connectStatus === WatchConnectState.WAITING)
      connect('health.pullDownRefresh')
    else if (connectStatus === WatchConnectState.CONNECTED && watchType === WATCH_TYPE.BLUETOOTH && isSelf)
      reportWatchData().catch(error => console.error('健康首页上报蓝牙数据失败', error))
  }

  return { connect, askForNewReadings }
}
