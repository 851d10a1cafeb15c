import type { PageQuery } from '@/utils/route'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { emitAppEvent } from '@/events'
import { useUserStore } from '@/store/modules/user'
import { appHideListeners } from '@/utils/appHideListeners'
import { appCache } from '@/utils/cache'
import { followCalendar } from '@/utils/DateUtils'
import { getTopPage } from '@/utils/functions/pages'
import { readQuery } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { closeSplashscreen, goToLogin, LOGIN_ROUTE } from '@/utils/tools/navigation'
import { systemName } from '@/utils/tools/system'
import { getPhoneProfile } from '#phone/profile'
import { checkForUpdate } from './appUpdate'
import { prewarmOneTapLogin } from './oneTapLogin'
import { initPush } from './push'
import { leaveWatch, listenForWatchConnect } from './watchConnection'

const START_ROUTE = 'pages/start/start'
const UPDATE_CHECK_DELAY_MS = 1000
const WELCOME_MS = 5000

function takeInvitation({ invitePhone, sharePhone, authCode, inviteType, inviteUserId, bizType, bizId }: PageQuery) {
  const phone = invitePhone || sharePhone || ''
  const user = isLogin() && appCache.get('user-info')
  const isOwnInvitation = phone && user && user.phone === phone
  if ((phone || authCode) && !isOwnInvitation)
    useUserStore().setInviteInfo({ invitePhone: phone, inviteType: Number(inviteType), authCode, inviteUserId, bizType, bizId })
}

/** Registration, the agreements and the forgotten password lie on top of the login page: whoever is there stays. */
function leadToLogin(launchRoute?: string) {
  // A relaunch would build that page a second time, under the user's fingers.
  const startsThere = launchRoute === LOGIN_ROUTE && !getTopPage()
  const arrival = startsThere ? Promise.resolve() : goToLogin()
  arrival.then(() => {
    closeSplashscreen()
    prewarmOneTapLogin()
  }, (failure) => {
    console.error('打开登录页失败', failure)
    closeSplashscreen()
  })
}

/** The start page would take the prompt away when it leads on, so the check waits for that. */
function scheduleUpdateCheck() {
  function check() {
    const { resourceVersion, appVersion } = getPhoneProfile()
    checkForUpdate(resourceVersion || appVersion, systemName())
  }
  setTimeout(() => {
    if ((getTopPage()?.route ?? START_ROUTE) === START_ROUTE)
      setTimeout(check, WELCOME_MS)
    else
      check()
  }, UPDATE_CHECK_DELAY_MS)
}

export function handleLaunch() {
  console.log('App Launch')
  listenForWatchConnect()
  loadWatchRuntime().catch(error => console.error('App Launch 异步加载 WatchRuntime 蓝牙手表相关功能失败', error))
  console.log('App Launch initJPush')
  initPush()
}

let isShown = true

/** False while the app is in the background. */
export const isAppShown = () => isShown

/** Runs whenever the app comes to the foreground; on the web, whenever its browser tab does. */
export function handleShow(options: { path?: string, query?: PageQuery } = {}) {
  console.log('App Show')
  isShown = true
  followCalendar()
  const query = readQuery(options.query ?? {})
  takeInvitation(query)

  if (isLogin()) {
    console.log('已经登录')
    closeSplashscreen()
  }
  else if (options.path === START_ROUTE && query.token && query.authId) {
    // The start page is about to sign in with this link.
    closeSplashscreen()
  }
  else {
    leadToLogin(options.path)
  }

  scheduleUpdateCheck()
  emitAppEvent('watch-bluetooth-connect', { source: 'app.onShow' })
}

export function handleHide() {
  console.log('App Hide')
  isShown = false
  leaveWatch()
  appHideListeners.forEach(listener => listener('appHide'))
}

/** Without this hook the framework logs whatever was thrown, whole. The entry logs the stack, which on iOS lacks the message. */
export function handleError(error: unknown) {
  const { message, errMsg } = (error ?? {}) as { message?: string, errMsg?: string }
  console.error('App Error', typeof error === 'string' ? error : message ?? errMsg)
}
