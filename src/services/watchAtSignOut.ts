import { disconnectWatch } from '@/bluetooth/runtime'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { isLogin } from '@/utils/session'
import { sleep, withTimeout } from '@/utils/tools/timing'
import { callOffWatchConnect } from './watchConnection'

const LONGEST_WAIT_MS = 3000
/** A Huawei watch refuses a disconnect for this long after the start of a connection. */
const REFUSAL_MS = 2000
const MAX_TRIES = 3

/** Never rejects, and a slow disconnect goes on by itself: no watch keeps its user from signing out. */
export function disconnectBeforeSignOut() {
  return withTimeout(disconnectWatch(), LONGEST_WAIT_MS, () => new Error('断开手表超时'))
    .catch(error => console.error('退出登录时断开手表失败', error))
}

/**
 * The former user's watch must not report its readings as the next one's. Never rejects.
 * The link that brings him has also woken the app, so a connection has often just begun.
 */
export function disconnectBeforeUserChange() {
  callOffWatchConnect()
  const disconnected = disconnectWatch().catch(() => sleep(REFUSAL_MS).then(() => disconnectWatch()))
  return withTimeout(disconnected, REFUSAL_MS + LONGEST_WAIT_MS, () => new Error('断开手表超时'))
    .catch(error => console.error('切换用户时断开手表失败', error))
}

/** Ends a link that has outlived the session: the watch refused, or a connection was asked for during the disconnect. */
export async function disconnectAfterSignOut() {
  const status = useWatchStatusStore()
  // After a refusal the status tells nothing: a connect that fails in its initialisation keeps its link.
  let wasRefused = false
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    if (isLogin() || (!wasRefused && status.connectStatus === WatchConnectState.WAITING))
      return
    wasRefused = await disconnectWatch().then(() => false, () => true)
    if (wasRefused)
      await sleep(REFUSAL_MS)
  }
}
