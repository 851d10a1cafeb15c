/*
 * Fills the hooks of the shared `sessionEffects` object, through which the session reaches push,
 * tracking, the Bluetooth log and the watch without the store importing these services. Sign-in
 * sets the push alias; a change of user or a sign-out lets go of the watch.
 */
import type { SessionEffects } from '@/store/sessionEffects'
import { bluetoothLogger } from '@/bluetooth/logger'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { sessionEffects } from '@/store/sessionEffects'
import { forgetDocuments } from '#phone/documents'
import { registerPushAlias } from './push'
import { reportTrackEvent, SOURCE_TYPE_SHARE_LINK } from './tracking'
import { disconnectAfterSignOut, disconnectBeforeSignOut, disconnectBeforeUserChange } from './watchAtSignOut'

/** Has push, tracking, the Bluetooth log and the watch follow the session. */
export function attachSessionEffects() {
  // Writes into the imported object instead of replacing it, so whoever already holds it sees the
  // hooks too.
  Object.assign(sessionEffects, {
    beforeUserChange: disconnectBeforeUserChange,
    beforeStoring: userId => bluetoothLogger.setContext({ userId }),
    signedIn: registerPushAlias,
    // Reported only when both `bizType` and `bizId` are given; an empty or zero id sends nothing.
    registered({ inviteUserId, inviteType, bizType, bizId }) {
      if (bizType && bizId)
        reportTrackEvent('submit_register', { sourceType: SOURCE_TYPE_SHARE_LINK, promoterId: inviteUserId, promoterType: inviteType, bizType, bizId })
    },
    beforeSignOut: disconnectBeforeSignOut,
    beforeClearing() {
      bluetoothLogger.forgetUser()
      forgetDocuments()
      useWatchStatusStore().updateStatus({ powerLevel: 0 })
    },
    signedOut: disconnectAfterSignOut,
  } satisfies SessionEffects)
}
