import type { InviteInfo } from '@/domain/account/user'

/** What the rest of the app does as a session begins and ends, in this order. */
export interface SessionEffects {
  /** Only when a link signs someone in over another's session, which lasts until this has settled. */
  beforeUserChange: () => Promise<unknown>
  beforeStoring: (userId?: number) => void
  signedIn: (userId?: number) => void
  /** Only for a new account. */
  registered: (invitation: InviteInfo) => void
  /** The session lasts until this has settled. */
  beforeSignOut: () => Promise<unknown>
  beforeClearing: () => void
  signedOut: () => void
}

/** Filled at start, since the store knows nothing of push, tracking and the watch. */
export const sessionEffects: Partial<SessionEffects> = {}
