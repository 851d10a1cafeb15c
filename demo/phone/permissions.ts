/*
 * Simulates the phone's permissions and its location switch. One decision per permission group is
 * kept in shared phone state, and the queries in the app's various formats are all derived from
 * it. Asking turns an undecided group into a granted one, while setPermission can impose any
 * decision beforehand. The Android calls first translate system names into groups, and they depend
 * on the profile being an Android app.
 */
import type * as Real from '@/platform/permissions'
import { radio } from '../devices/switches'
import { offerControls, phoneState } from './controls'
import { getPhoneProfile } from './profile'

type Permission = 'album' | 'camera' | 'location' | 'bluetooth' | 'notifications' | 'other'

/** "unasked" becomes "granted" when the app asks; a denial is what the user answers every time. */
type Decision = 'unasked' | 'granted' | 'denied' | 'deniedAlways'

/**
 * Notifications start out granted. A group without an entry counts as unasked, which decisionOn
 * fills in.
 */
const phone = phoneState('permissions', () => ({
  decisions: { notifications: 'granted' } as Partial<Record<Permission, Decision>>,
  locationServiceOn: true,
  androidRequests: [] as string[],
  settingsOpened: 0,
}))

export const decisionOn = (permission: Permission) => phone.decisions[permission] ?? 'unasked'

function permissionNamed(androidName: string): Permission {
  // The first match wins, so the order matters: ACCESS_MEDIA_LOCATION belongs to the album, not to
  // location. Names that match nothing share the single decision of "other".
  const names = [[/MEDIA|STORAGE/, 'album'], [/CAMERA/, 'camera'], [/LOCATION/, 'location'], [/BLUETOOTH/, 'bluetooth'], [/NOTIFICATIONS/, 'notifications']] as const
  return names.find(([pattern]) => pattern.test(androidName))?.[1] ?? 'other'
}

/** The system's own dialog, for the stand-ins of whatever needs a permission. True when it is held afterwards. */
export function askUser(permission: Permission) {
  // Only an undecided permission changes here. A denial set earlier stays, so asking again returns
  // false again.
  if (decisionOn(permission) === 'unasked')
    setPermission(permission, 'granted')
  return decisionOn(permission) === 'granted'
}

function authorization(permission: Permission) {
  // Both kinds of denial read "denied" here; askAndroidPermissions is where they are told apart.
  return ({ unasked: 'not determined', granted: 'authorized', denied: 'denied', deniedAlways: 'denied' } as const)[decisionOn(permission)]
}

export const getAuthorizeSettings: typeof Real.getAuthorizeSettings = () => ({
  albumAuthorized: getPhoneProfile().platform === 'android' ? undefined : authorization('album'),
  bluetoothAuthorized: authorization('bluetooth'),
  cameraAuthorized: authorization('camera'),
  locationAuthorized: authorization('location'),
})

/**
 * A denied Bluetooth permission yields an error text in place of the radio's state. While the
 * permission is still unasked, the state is reported.
 */
export const getSystemSwitches: typeof Real.getSystemSwitches = () => ({
  ...authorization('bluetooth') === 'denied' ? { bluetoothError: 'Missing permissions required by BluetoothAdapter.isEnabled: android.permission.BLUETOOTH' } : { bluetoothEnabled: radio.isOn },
  locationEnabled: phone.locationServiceOn,
})

export const isLocationServiceOff: typeof Real.isLocationServiceOff = () => !phone.locationServiceOn

export const openAppSettings: typeof Real.openAppSettings = async () => {
  phone.settingsOpened++
  // Without a DOM there is nothing to show a toast on, but the visit is counted all the same.
  if (globalThis.document)
    uni.showToast({ title: '演示：打开系统设置', icon: 'none' })
  return true
}

/**
 * Visits to the location settings add to the same settingsOpened count.
 */
export const openLocationSettings: typeof Real.openLocationSettings = openAppSettings

export const hasAndroidBridge: typeof Real.hasAndroidBridge = () => {
  const { uniPlatform, platform } = getPhoneProfile()
  return uniPlatform === 'app' && platform === 'android'
}

export const hasAndroidPermission: typeof Real.hasAndroidPermission = name =>
  hasAndroidBridge() && decisionOn(permissionNamed(name)) === 'granted'

export const askAndroidPermissions: typeof Real.askAndroidPermissions = async (names) => {
  if (!hasAndroidBridge())
    throw new Error('no Android bridge')
  // Every requested name is logged, including those that were already granted.
  phone.androidRequests.push(...names)
  // Names of one group share their answer: of two location permissions the first gets the group
  // granted, and the second finds it so. Afterwards no requested group is unasked, so each name
  // lands in exactly one of the three lists below.
  names.map(permissionNamed).forEach(askUser)
  const answered = (decision: Decision) => names.filter(name => decisionOn(permissionNamed(name)) === decision)
  return { granted: answered('granted'), deniedPresent: answered('denied'), deniedAlways: answered('deniedAlways') }
}

export const getIosBluetoothAuthorization: typeof Real.getIosBluetoothAuthorization = () =>
  getPhoneProfile().platform === 'ios' ? authorization('bluetooth') : undefined

/**
 * Asking for the state also asks for the permission, so an unasked one becomes granted. The result
 * is 3 without permission, 4 with the radio off, 5 with it on, and undefined on other systems.
 */
export const queryIosCentralState: typeof Real.queryIosCentralState = async () => {
  if (getPhoneProfile().platform === 'ios')
    return askUser('bluetooth') ? radio.isOn ? 5 : 4 : 3
}

/** `demo.setPermission('camera', 'deniedAlways')` */
export function setPermission(permission: Permission, decision: Decision) {
  phone.decisions[permission] = decision
}

export function setLocationService(on: boolean) {
  phone.locationServiceOn = on
}

/** What the app has asked of the system so far. */
export const permissionLog = () => ({ androidRequests: phone.androidRequests, settingsOpened: phone.settingsOpened })

offerControls({ setPermission, setLocationService, permissionLog })
