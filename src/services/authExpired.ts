import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { findPageInStack } from '@/utils/functions/pages'
import { isLogin } from '@/utils/session'
import { muteToastsForThisTurn, toast } from '@/utils/toast'
import { debounce } from '@/utils/tools/timing'

const EXPIRED_CODES = [401, 403]

let hadSession = false
/** A connected watch may hold the sign-out up for seconds. */
let isEnding = false

// A page's requests are all refused at about the same time: the first one speaks for them.
const endSession = debounce(async () => {
  hadSession = isEnding = isLogin()
  toast('登录状态已过期，请重新登录', { duration: 2000 })
  await useUserStore().logout().finally(() => isEnding = false)
}, 3000, true)

/** Once its page has been left, the login page can break nothing off, and a run that hangs must not keep the user from it. */
const isUpgradeOpen = () => useWatchStatusStore().isupgrade && !!findPageInStack('/package-mine/pages/wear-mgmt/index').page

/** Gets the `code` of every answer. Good answers stay out of the window, or a page that polls would hold it shut. */
export function handleAuthExpired(code: number) {
  if (isEnding)
    return muteToastsForThisTurn()
  // The login page would break a watch's upgrade off. What is asked after it is refused again.
  if (!EXPIRED_CODES.includes(code) || isUpgradeOpen())
    return
  endSession()
  // The call goes on to fail, and neither the client nor a page may talk over the reason. A guest needs the back end's own words.
  if (hadSession)
    muteToastsForThisTurn()
}
