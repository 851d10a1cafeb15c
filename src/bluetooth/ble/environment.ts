import { isIOS } from '@/utils/tools/system'
import { hasBluetooth } from '#phone/ble'
import { askAndroidPermissions, getAuthorizeSettings, getIosBluetoothAuthorization, getSystemSwitches, hasAndroidBridge, hasAndroidPermission, queryIosCentralState } from '#phone/permissions'
import { getPhoneProfile } from '#phone/profile'
import { BleErrorCode, BleErrorText } from './errors'

/** Whether the phone's switches and the app's permissions allow Bluetooth LE work. */
export interface BleEnvironmentResult {
  status: boolean
  code: number
  message: string
}

const { BLE_ENV_OK, SYS_BLE_MISSING, SYS_BLE_SWITCH_OFF, SYS_LOCATION_SWITCH_OFF, APP_BLE_DENIED, APP_LOCATION_DENIED } = BleErrorCode

const FINE_LOCATION = 'android.permission.ACCESS_FINE_LOCATION'
const LOCATION_PERMISSIONS = [FINE_LOCATION, 'android.permission.ACCESS_COARSE_LOCATION']
const BLUETOOTH_PERMISSIONS = ['android.permission.BLUETOOTH_SCAN', 'android.permission.BLUETOOTH_CONNECT']
const FIRST_SDK_WITH_BLUETOOTH_PERMISSIONS = 31

/** Unauthorised, powered off and powered on. In its other states the central does not know yet. */
const CODE_BY_IOS_CENTRAL_STATE: Record<number, number | undefined> = { 3: APP_BLE_DENIED, 4: SYS_BLE_SWITCH_OFF, 5: BLE_ENV_OK }
const IOS_ANSWER_INTERVAL = 120

const askedCodes = new Set<number>()
let runningAsk: Promise<void> | undefined

const sdkLevel = () => getPhoneProfile().androidSdkLevel

export const isPermissionCode = (code?: number) => code === APP_BLE_DENIED || code === APP_LOCATION_DENIED

function checkAndroidBlePermission() {
  const needsNone = sdkLevel() > 0 && sdkLevel() < FIRST_SDK_WITH_BLUETOOTH_PERMISSIONS
  return needsNone || BLUETOOTH_PERMISSIONS.every(hasAndroidPermission)
}

function checkAndroidLocationPermission() {
  return [29, 30].includes(sdkLevel()) ? hasAndroidPermission(FINE_LOCATION) : LOCATION_PERMISSIONS.some(hasAndroidPermission)
}

/** Only where the app must ask by itself: WeChat and HarmonyOS ask when the adapter is opened. */
export function lacksBlePermission() {
  return hasAndroidBridge() ? !checkAndroidBlePermission() : isIOS() && getIosBluetoothAuthorization() === 'not determined'
}

export function lacksScanPermission() {
  return lacksBlePermission() || (hasAndroidBridge() && !checkAndroidLocationPermission())
}

function checkAndroidBle() {
  // Without this permission the Bluetooth switch can't be read. It is asked for only once the location is granted.
  if (!checkAndroidBlePermission())
    return checkAndroidLocationPermission() ? APP_BLE_DENIED : APP_LOCATION_DENIED
  const { bluetoothEnabled, locationEnabled } = getSystemSwitches()
  if (bluetoothEnabled === false)
    return SYS_BLE_SWITCH_OFF
  if (locationEnabled === false)
    return SYS_LOCATION_SWITCH_OFF
  return checkAndroidLocationPermission() ? BLE_ENV_OK : APP_LOCATION_DENIED
}

async function checkIosBle() {
  const isRefused = (setting?: string) => setting === 'denied' || setting === 'not determined'
  if (isRefused(getIosBluetoothAuthorization() ?? getAuthorizeSettings().bluetoothAuthorized))
    return APP_BLE_DENIED
  const centralCode = CODE_BY_IOS_CENTRAL_STATE[await queryIosCentralState() ?? 0]
  if (centralCode)
    return centralCode
  const { bluetoothAuthorized } = getAuthorizeSettings()
  if (bluetoothAuthorized !== 'not determined' && !getSystemSwitches().bluetoothEnabled)
    return SYS_BLE_SWITCH_OFF
  return isRefused(bluetoothAuthorized) ? APP_BLE_DENIED : BLE_ENV_OK
}

function checkSystemSwitches() {
  const { bluetoothEnabled, bluetoothError, locationEnabled } = getSystemSwitches()
  if (bluetoothError || typeof bluetoothEnabled !== 'boolean')
    return APP_BLE_DENIED
  if (!bluetoothEnabled)
    return SYS_BLE_SWITCH_OFF
  return locationEnabled === false ? SYS_LOCATION_SWITCH_OFF : BLE_ENV_OK
}

/** Asks the user nothing. */
export async function probeBleEnvironment(): Promise<BleEnvironmentResult> {
  const code = !hasBluetooth() ? SYS_BLE_MISSING : isIOS() ? await checkIosBle() : hasAndroidBridge() ? checkAndroidBle() : checkSystemSwitches()
  return { status: code === BLE_ENV_OK, code, message: BleErrorText[code] }
}

/** What came of it is for the next probe to find out. */
async function askBlePermissions() {
  // The first use of the central brings up the system's dialog, which iOS never shows twice.
  if (isIOS() && [undefined, 'not determined'].includes(getIosBluetoothAuthorization()))
    await queryIosCentralState(IOS_ANSWER_INTERVAL)
  if (!hasAndroidBridge())
    return
  const request = (permissions: string[]) => askAndroidPermissions(permissions).catch(() => {})
  if (!checkAndroidLocationPermission())
    await request(LOCATION_PERMISSIONS)
  if (checkAndroidLocationPermission() && sdkLevel() >= FIRST_SDK_WITH_BLUETOOTH_PERMISSIONS && !checkAndroidBlePermission())
    await request(BLUETOOTH_PERMISSIONS)
}

export function forgetAskedPermissions() {
  askedCodes.clear()
}

/** Asks for a missing permission, but after a refusal not again until a check has passed. */
export async function checkBleEnvironment() {
  let result = await probeBleEnvironment()
  if (isPermissionCode(result.code) && !askedCodes.has(result.code)) {
    await (runningAsk ??= askBlePermissions().finally(() => runningAsk = undefined))
    result = await probeBleEnvironment()
    if (isPermissionCode(result.code))
      askedCodes.add(result.code)
  }
  if (result.status)
    forgetAskedPermissions()
  return result
}
