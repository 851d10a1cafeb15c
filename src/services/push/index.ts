import type { AndroidAnswer } from '#phone/permissions'
import type { MakerChannel, PushEvent, PushPlugin } from '#phone/push'
import { openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { isAndroid, isIOS } from '@/utils/tools/system'
import { askAndroidPermissions } from '#phone/permissions'
import { getPhoneProfile } from '#phone/profile'
import { areNotificationsEnabled, clearNotifications, getPushPlugin, openNotificationSettingsByAddress, resetLauncherBadge, setUpMakerPlugin } from '#phone/push'
import { readPushMessage } from './message'
import { pageOfMessage } from './pages'

const CHANNEL_OF_BRAND: Record<string, MakerChannel | undefined> = { huawei: 'huawei', honor: 'honor', oppo: 'oppo', realme: 'oppo', vivo: 'vivo', xiaomi: 'xiaomi' }
const ALIAS_SEQUENCE = 1001
const PENDING_PAGE_DELAY = 100

let lastAlias: string | undefined
let isOpeningPendingPage = false

/** Push is a side matter: its failures must not stop the launch or a sign-in. */
function attempt<Result>(step: () => Result) {
  try {
    return step()
  }
  catch (error) {
    console.warn('推送操作失败', error)
  }
}

function handlePushEvent({ eventName, eventData }: PushEvent) {
  const message = eventName === 'onClickMessage' && readPushMessage(eventData)
  const address = message && attempt(() => pageOfMessage(message))
  if (address)
    openPushPage(address)
}

/** What lies in the phone's list, or waits to be opened, is still for the former user, even if no one noted who that was. */
function changeOwner(userId: number) {
  const formerId = storage.get('push-user')
  if (userId === formerId)
    return
  storage.set('push-user', userId)
  storage.remove('jpushUrl')
  if (getPushPlugin())
    attempt(clearNotifications)
  if (!formerId)
    startService()
}

/** A notification may show a medical record: it opens for him to whom it was sent, and for nobody else. */
function isOwnerSignedIn() {
  return isLogin() && storage.get('user-id') === storage.get('push-user')
}

function startService() {
  const plugin = getPushPlugin()
  if (plugin)
    attempt(() => setUp(plugin))
}

/** At launch. The service tells its operator of this phone, so before the first sign-in, at which the user agrees to the terms, it waits. */
export function initPush() {
  const userId = isLogin() && storage.get('user-id')
  if (userId)
    storage.set('push-user', userId)
  if (storage.get('push-user'))
    startService()
}

function setUp(plugin: PushPlugin) {
  plugin.setDebug(false)
  plugin.setEventCallback(handlePushEvent)
  if (isIOS())
    return plugin.setUpIOS({ appkey: import.meta.env.VITE_PUSH_IOS_APP_KEY, channel: 'AppStore', isProduction: true, advertisingId: '' })

  const channel = CHANNEL_OF_BRAND[getPhoneProfile().brand.toLowerCase()]
  attempt(() => {
    plugin.setUpAndroid()
    if (channel) {
      setUpMakerPlugin(channel)
      plugin.setChannel(channel)
    }
  })
  plugin.setSmartPush(true)
  if (isAndroid() && (channel === 'huawei' || channel === 'honor'))
    attempt(resetLauncherBadge)
}

/** Ties this phone to the user. A sign-out leaves the alias: it changes when someone else signs in. */
export function registerPushAlias(userId: number | undefined) {
  const alias = `user_release_${userId}`
  if (userId)
    changeOwner(userId)
  if (userId && alias !== lastAlias) {
    lastAlias = alias
    console.log('JPUSH-aliasID--注册:', alias)
    attempt(() => getPushPlugin()?.setAlias(ALIAS_SEQUENCE, alias))
  }
  promptNotificationPermission()
}

/** From Android 13 on the system asks the user itself, though only when told to, and no more once he has refused for good. */
async function askInSystemDialog() {
  if (getPhoneProfile().androidSdkLevel < 33)
    return false
  const answer = await askAndroidPermissions(['android.permission.POST_NOTIFICATIONS']).catch((): AndroidAnswer => ({}))
  return !!answer.deniedPresent?.length || attempt(areNotificationsEnabled)
}

export async function promptNotificationPermission() {
  const plugin = getPushPlugin()
  if (!plugin || !isAndroid() || attempt(areNotificationsEnabled) || await askInSystemDialog())
    return
  uni.showModal({
    title: '通知权限未开启',
    content: '系统需要手动开启通知权限才能接收推送，请前往设置页开启「允许通知」及「桌面图标角标」',
    confirmText: '去设置',
    cancelText: '稍后',
    success({ confirm }) {
      if (!confirm)
        return
      try {
        plugin.openNotificationSettings()
      }
      catch {
        attempt(openNotificationSettingsByAddress)
      }
    },
  })
}

export function setPushBadge(count: number) {
  attempt(() => getPushPlugin()?.setBadgeNumber(count))
}

export function resetPushBadge() {
  setPushBadge(0)
}

/** While the tap is still starting the app there is no page to open on top of, and its owner may have signed out: the address then waits in storage. */
export function openPushPage(address: string) {
  if (!getCurrentPages().length || !isOwnerSignedIn())
    return storage.set('jpushUrl', address)
  storage.remove('jpushUrl')
  openPage(address)
}

/** For the home and health tabs, whenever they show. */
export function openPendingPushPage() {
  resetPushBadge()
  const address = storage.get('jpushUrl')
  if (!address || isOpeningPendingPage || !isOwnerSignedIn())
    return
  isOpeningPendingPage = true
  storage.remove('jpushUrl')
  setTimeout(() => {
    isOpeningPendingPage = false
    openPage(address)
  }, PENDING_PAGE_DELAY)
}
