import type { UserInfoBean } from '@/domain/account/user'
import { envConfig } from '@/utils/envConfig'

function signedOut() {
  return {
    token: null as string | null,
    tokenId: null as string | null,
    userInfo: null as UserInfoBean | null,
    userId: 0,
    watchType: -1,
    battery: null as number | null,
    watchPower: '',
    /** For the basic information form, which takes it once. A password never travels in an address. */
    newAccountPassword: '',
    /** A report that was opened from a task has earned `score` points for a share: the points page tells of them. */
    showPopup: false,
    score: 0,
  }
}

/** The application record: what pages hand each other in memory. It is never stored. */
export const globalData = {
  appBuildConfig: { wxappId: envConfig.wxAppId },
  ...signedOut(),
  unreadCount: 0,
  msgUnReadCount: 0,
  /** Set before the code scanner opens, so that the mine tab does not reload on the way back. */
  unRefreshOnShow: false,
  reloadTab: false,
  reloadTabs: { mine: false } as Record<string, boolean>,
  isLoggedIn: false,
  /** Whose phone goes into the cards that the tests' pages share: of the one who sent the user here, or his own. */
  invitePhone: '',
}

export function resetGlobalSession() {
  Object.assign(globalData, signedOut())
}
