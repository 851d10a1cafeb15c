import type { KitClick, KitResult } from '#phone/oneTapLogin'
import { useUserStore } from '@/store/modules/user'
import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { isAndroid, isIOS } from '@/utils/tools/system'
import { debounce } from '@/utils/tools/timing'
import { getOneTapKit, showNativeToast } from '#phone/oneTapLogin'
import { authPageLayout } from './layout'

const SUCCESS = '600000'
const PAGE_SHOWN = '600001'
const LOGIN_BUTTON_TAPPED = '700002'
const FOR_LOGIN = 2
const KIT_TIMEOUT_MS = 5000
const HOLD_OFF_MS = 500

let isKitStarted = false
let oneTapPending = false
let oneTapPageShown = false
let oneTapLastExit = 0

const isBusy = () => oneTapPending || oneTapPageShown || Math.abs(Date.now() - oneTapLastExit) < HOLD_OFF_MS

/** The kit asks the carrier for the user's number. Android's consent box comes before that; on an iPhone he agrees when he first signs in, or asks for the kit himself. */
const mayAskUnbidden = () => !isIOS() || !!storage.get('push-user')

function startKit() {
  const key = envConfig.getOneKeyLoginKey()
  if (key && !isKitStarted)
    getOneTapKit()?.setAuthSDKInfo(key)
  isKitStarted = true
}

export function setUpOneTapLogin() {
  if (mayAskUnbidden())
    startKit()
}

/** Lets the kit ask the carrier in advance, so that its page comes up at once. */
export function prewarmOneTapLogin() {
  if (!mayAskUnbidden())
    return
  startKit()
  getOneTapKit()?.accelerateLoginPage(KIT_TIMEOUT_MS, ({ resultCode }) => {
    if (resultCode === SUCCESS)
      console.log('加速成功')
  })
}

export function closeOneTapPage() {
  oneTapPending = false
  oneTapPageShown = false
  getOneTapKit()?.quitLoginPage()
}

export function markOneTapExit() {
  oneTapLastExit = Date.now()
}

function sayUnsupported(showsMessages: boolean) {
  if (showsMessages)
    toast('当前设备环境不支持一键登录')
}

async function signIn(token: string) {
  uni.showLoading({ title: '正在登录', mask: true })
  try {
    const { isRegister } = await useUserStore().oneKeyLogin({ token })
    if (isRegister)
      uni.reLaunch({ url: '/pages/health/index' })
  }
  catch {
    markOneTapExit()
  }
  closeOneTapPage()
  uni.hideLoading()
}

function handleResult({ resultCode, token = '', msg }: KitResult, showsMessages: boolean) {
  getOneTapKit()?.hideLoginLoading()
  if (resultCode === PAGE_SHOWN) {
    oneTapPageShown = true
    oneTapPending = false
  }
  else if (resultCode === SUCCESS) {
    signIn(token)
  }
  else {
    if (msg)
      sayUnsupported(showsMessages)
    closeOneTapPage()
  }
}

function handleClick({ resultCode, result }: KitClick) {
  if (resultCode === LOGIN_BUTTON_TAPPED && !result?.isChecked)
    showNativeToast('请先同意用户协议和隐私政策')
}

function handleWidget({ widgetId }: { widgetId: string }) {
  if (widgetId === 'otherLoginWay') {
    markOneTapExit()
    closeOneTapPage()
  }
  else if (widgetId === 'registerBtn') {
    closeOneTapPage()
    openPage('/package-login/pages/register/index')
  }
}

function runOneTapLogin(showsMessages = true) {
  const kit = getOneTapKit()
  if (!kit)
    return sayUnsupported(showsMessages)
  if (isBusy() || !(showsMessages || mayAskUnbidden()))
    return
  startKit()
  const layout = authPageLayout(uni.getWindowInfo())
  kit.checkEnvAvailable(FOR_LOGIN, ({ resultCode, msg }) => {
    if (resultCode !== SUCCESS)
      return msg ? toast(msg) : sayUnsupported(showsMessages)
    // A slow check may have been overtaken by that of a later run.
    if (isBusy())
      return
    if (isAndroid())
      kit.setAuthPageUseDayLight(false)
    oneTapPending = true
    kit.getLoginToken(KIT_TIMEOUT_MS, layout, result => handleResult(result, showsMessages), handleClick, handleWidget)
  })
}

/** Offers to sign in with the phone's own number. Pass false when the user has not asked for it: a failure then stays silent. */
export const triggerOneTapLogin = debounce(runOneTapLogin, 1000, true)
