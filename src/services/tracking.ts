import type { TrackContext, TrackedId, TrackEvent } from '@/domain/activities/tracking'
import { ApiModel } from '@/api/model'
import { formatDateTime } from '@/utils/DateUtils'
import { hasLoginSession } from '@/utils/session'
import { storage } from '@/utils/storage'

export const SOURCE_TYPE_SHARE_LINK = 'SHARE_LINK'
export const BIZ_TYPE_ACTIVITY = 'ACTIVITY'
export const BIZ_TYPE_CARD = 'CARD'

/** Ids from a link are texts. One that is too long for a number stays a text, or it would lose its last digits. */
function asId(value: TrackedId | undefined): TrackedId {
  if (!String(value ?? '').trim())
    return null
  return Math.abs(Number(value)) <= Number.MAX_SAFE_INTEGER ? Number(value) : String(value)
}

/** Tells the marketing service what a visitor did, signed in or not. Nothing waits for it, and a failure is only logged. */
export function reportTrackEvent(eventName: string, context: TrackContext = {}, durationMs: number | null = null, time: Date | number = Date.now()) {
  if (!eventName)
    return
  const isSignedIn = hasLoginSession()
  const event: TrackEvent = {
    eventId: eventName,
    eventTime: formatDateTime(time, 'YYYY-MM-DD HH:mm:ss'),
    channel: context.channel || 'APP',
    sourceType: context.sourceType || null,
    userId: isSignedIn ? asId(storage.get('user-id')) : null,
    openId: isSignedIn ? storage.get('openID') ?? null : null,
    anonymousId: '',
    promoterId: asId(context.promoterId),
    promoterType: asId(context.promoterType),
    bizType: context.bizType || null,
    bizId: String(context.bizId ?? '') || null,
    durationMs,
    eventSource: '',
  }
  ApiModel.main.eventTackSingle({ ...event, loading: false })
    .catch(failure => console.warn(`埋点上报失败[${eventName}]:`, failure))
}
