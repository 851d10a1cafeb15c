import type { TrackContext } from '@/domain/activities/tracking'
import { onHide, onLoad, onShow, onUnload } from '@dcloudio/uni-app'
import { reportTrackEvent } from '@/services/tracking'
import { appHideListeners } from '@/utils/appHideListeners'

interface PageTrackOptions {
  enterEvent?: string
  stayEvent?: string
  /** The page calls `reportEnterTrack` itself, once it has read its query. */
  manualEnter?: boolean
  /** Asked anew for every event. */
  buildTrackContext?: () => TrackContext
}

/** Reports that a page was opened, how long it was visible and what was done there. Outside a page, use `reportTrackEvent`. */
export function usePageTrack({ enterEvent = '', stayEvent = '', manualEnter = false, buildTrackContext }: PageTrackOptions = {}) {
  let loadedAt: number | undefined
  let hasReportedEnter = false
  let visibleSince: number | undefined
  let visibleMs = 0
  let reportedMs: number | undefined

  function reportCustomEvent(eventName: string, context?: TrackContext, durationMs?: number | null, time?: Date | number) {
    reportTrackEvent(eventName, { ...buildTrackContext?.(), ...context }, durationMs, time)
  }

  function reportEnterTrack() {
    if (!hasReportedEnter)
      reportCustomEvent(enterEvent, {}, null, loadedAt)
    hasReportedEnter = true
  }

  function stopClock() {
    if (visibleSince !== undefined)
      visibleMs += Date.now() - visibleSince
    visibleSince = undefined
  }

  // An app in the background may be ended without notice, so the total is reported then too.
  function reportStay() {
    stopClock()
    if (visibleMs !== reportedMs)
      reportCustomEvent(stayEvent, {}, visibleMs)
    reportedMs = visibleMs
  }

  onLoad(() => {
    loadedAt = Date.now()
    appHideListeners.add(reportStay)
    if (!manualEnter)
      reportEnterTrack()
  })
  onShow(() => {
    visibleSince = Date.now()
  })
  onHide(stopClock)
  onUnload(() => {
    reportStay()
    appHideListeners.delete(reportStay)
  })

  return {
    reportEnterTrack,
    reportClickEvent: (eventName: string, context?: TrackContext) => reportCustomEvent(eventName, context),
    reportCustomEvent,
  }
}
