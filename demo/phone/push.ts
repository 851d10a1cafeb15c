/*
 * Simulates the push service and the notification side of the phone. Loading the module offers the
 * main plug-in and one for each phone maker; what the app calls on them is recorded in pushState.
 * The app's event callback is kept in listener, and simulated taps reach the app through it, so
 * the app must set push up before push can work. Whether notifications are allowed is stored with
 * the other permissions.
 */
import type * as Real from '@/platform/push'
import { offerControls, phoneState } from './controls'
import { decisionOn, setPermission } from './permissions'
import { offerPlugin } from './plugin'
import { getPhoneProfile } from './profile'

export * from '@/platform/push'

/** What the push service knows of this phone. */
export const pushState = phoneState('push', () => ({
  /** The iOS app key, or "android". */
  setUpWith: '',
  makerPlugin: '',
  channel: '',
  smartPush: false,
  launcherBadgeReset: false,
  aliases: [] as string[],
  badge: 0,
  /** How often the system's list was emptied. */
  clearings: 0,
}))

export const areNotificationsEnabled: typeof Real.areNotificationsEnabled = () => decisionOn('notifications') === 'granted'

/**
 * Holds one callback; setting another replaces it.
 */
let listener: ((event: Real.PushEvent) => void) | undefined

const plugin: Real.PushPlugin = {
  setDebug: () => {},
  setEventCallback: onEvent => void (listener = onEvent),
  setUpIOS: ({ appkey }) => pushState.setUpWith = appkey,
  setUpAndroid: () => pushState.setUpWith = 'android',
  setChannel: channel => pushState.channel = channel,
  setSmartPush: isOn => pushState.smartPush = isOn,
  setAlias: (_sequence, alias) => pushState.aliases.push(alias),
  setBadgeNumber: count => pushState.badge = count,
  // 0 stands for allowed and 1 for not allowed.
  queryNotifications: () => areNotificationsEnabled() ? 0 : 1,
  // The simulated user allows them there.
  openNotificationSettings: () => setNotificationsEnabled(true),
}

// With the native bridge the app's arguments reach these functions as copies, and listener holds
// the bridge's wrapper of the app's callback.
offerPlugin('JPush', plugin, 'native')
// Each maker's setUp writes its own name into makerPlugin, so the last one called is what remains
// there.
for (const channel of ['huawei', 'honor', 'oppo', 'vivo', 'xiaomi'])
  offerPlugin(`JPush-${channel}`, { setUp: () => pushState.makerPlugin = channel }, 'native')

export const clearNotifications: typeof Real.clearNotifications = () => void pushState.clearings++
export const openNotificationSettingsByAddress: typeof Real.openNotificationSettingsByAddress = () => setNotificationsEnabled(true)
export const resetLauncherBadge: typeof Real.resetLauncherBadge = () => void (pushState.launcherBadgeReset = true)

export function sendPushEvent(event: Real.PushEvent) {
  if (!listener)
    throw new Error('The app has not set push up')
  listener(event)
}

/** Taps a notification, in the form of the phone's system: `demo.push({ type: 5, title: '服药提醒', body: '该吃降压药了' })`. */
export function push({ title, body, ...fields }: Record<string, unknown>) {
  // iOS delivers an object with the texts under aps.alert. Elsewhere the event is a JSON string
  // whose extras are JSON text again: type 5 becomes notificationExtras "{\"type\":5}", so a
  // reader has to parse twice.
  const eventData = getPhoneProfile().osName === 'ios'
    ? { ...fields, aps: { alert: { title, body } } }
    : JSON.stringify({ notificationTitle: title, notificationContent: body, notificationExtras: JSON.stringify(fields) })
  sendPushEvent({ eventName: 'onClickMessage', eventData })
}

/** `demo.setNotificationsEnabled(false)`: on Android the next sign-in asks for them. */
export function setNotificationsEnabled(isEnabled: boolean) {
  // Switching off means "unasked" rather than "denied", so that the next request can grant it
  // again.
  setPermission('notifications', isEnabled ? 'granted' : 'unasked')
}

offerControls({ push, setNotificationsEnabled })
