export type TrackedId = number | string | null

/** How the visitor came, and what he is looking at. */
export interface TrackContext {
  channel?: string
  /** "SHARE_LINK" or "DIRECT". */
  sourceType?: string | null
  /** The user who shared the link. */
  promoterId?: TrackedId
  promoterType?: TrackedId
  /** Such as "CARD" or "ACTIVITY". */
  bizType?: string | null
  bizId?: TrackedId
}

/** What the marketing service is sent. */
export interface TrackEvent {
  eventId: string
  eventTime: string
  channel: string
  sourceType: string | null
  userId: TrackedId
  openId: string | null
  anonymousId: ''
  promoterId: TrackedId
  promoterType: TrackedId
  bizType: string | null
  bizId: string | null
  /** Of a stay event: how long the page has been visible in all. */
  durationMs: number | null
  eventSource: ''
}
