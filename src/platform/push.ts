import { findPlugin } from '#phone/plugin'

export type MakerChannel = 'huawei' | 'honor' | 'oppo' | 'vivo' | 'xiaomi'

export interface PushEvent {
  eventName: string
  /** A record, or the JSON text of one. */
  eventData?: unknown
}

/** What the app needs of the push service's native plug-in. */
export interface PushPlugin {
  setDebug: (isOn: boolean) => void
  setEventCallback: (onEvent: (event: PushEvent) => void) => void
  setUpIOS: (options: { appkey: string, channel: string, isProduction: boolean, advertisingId: string }) => void
  /** The Android side reads its app key from the native package: see `scripts/androidPushKey.ts`. */
  setUpAndroid: () => void
  setChannel: (channel: MakerChannel) => void
  setSmartPush: (isOn: boolean) => void
  setAlias: (sequence: number, alias: string) => void
  setBadgeNumber: (count: number) => void
  /** 0 when notifications are enabled. */
  queryNotifications: () => number
  openNotificationSettings: () => void
}

const PLUGIN_NAME = 'JPush'

export function getPushPlugin() {
  return findPlugin<PushPlugin>(PLUGIN_NAME)
}

/** Each phone maker's channel is a small plug-in of its own. */
export function setUpMakerPlugin(channel: MakerChannel) {
  findPlugin<{ setUp: () => void }>(`${PLUGIN_NAME}-${channel}`)?.setUp()
}

const invoke = (target: any, method: string, ...args: unknown[]) => plus.android.invoke(target, method, ...args)
const packageName = (): string => invoke(plus.android.runtimeMainActivity(), 'getPackageName')

/** Takes those that no one has tapped out of the system's list. */
export function clearNotifications() {
  if (plus.os.name === 'Android')
    invoke(invoke(plus.android.runtimeMainActivity(), 'getSystemService', 'notification'), 'cancelAll')
  else
    plus.ios.invoke(plus.ios.invoke('UNUserNotificationCenter', 'currentNotificationCenter'), 'removeAllDeliveredNotifications')
}

/** Android only. */
export function areNotificationsEnabled(): boolean {
  const activity = plus.android.runtimeMainActivity()
  const manager = activity && invoke(activity, 'getSystemService', 'notification')
  return manager ? !!invoke(manager, 'areNotificationsEnabled') : getPushPlugin()?.queryNotifications() === 0
}

export function openNotificationSettingsByAddress() {
  plus.runtime.openURL(`app-settings:${packageName()}/notification`)
}

/** The launchers of Huawei and Honor keep a badge number of their own. */
export function resetLauncherBadge() {
  const activity = plus.android.runtimeMainActivity()
  const appPackage = packageName()
  const launchIntent = invoke(invoke(activity, 'getPackageManager'), 'getLaunchIntentForPackage', appPackage)
  const launcherClass: string = invoke(invoke(launchIntent, 'getComponent'), 'getClassName')

  const intent = plus.android.newObject('android.content.Intent', 'com.huawei.android.launcher.action.BADGE_COUNT_UPDATE')
  invoke(intent, 'setClassName', appPackage, launcherClass)
  for (const [name, value] of Object.entries({ badge_count: 0, package: appPackage, class: launcherClass }))
    invoke(intent, 'putExtra', name, value)
  invoke(activity, 'sendBroadcast', intent)
}
