/*
 * Gives each device, watch and SMS request a typed function that resolves to the response
 * envelope. Most are built once, at load, from a path and fixed options, so a caller hands over
 * only the parameters. The log report and the closing of an SMS setting call the client directly,
 * because they need options worked out per call or a file.
 */
import type { BoundMeter, MeterKind, SnDeviceInfo } from '@/domain/devices/meters'
import type { BodyFatMeasurement } from '@/domain/scale/bodyFatMeasurement'
import type { BluetoothLogBatch } from '@/domain/watch/bluetoothLog'
import type { Lite4GHeartRateWarning, Lite4GMedicineReminder, Lite4GRangeHeartRateWarning, Lite4GSettings, Lite4GSettingType, Lite4GState } from '@/domain/watch/lite4G'
import { isLogin } from '@/utils/session'
import { createEndpoints } from '../endpoints'

/**
 * A call without parameters sends `{}`. The default replaces `undefined` but not `null`.
 */
const { client, get, post, postForm } = createEndpoints({ missingParams: {} })

/**
 * The type arguments are the answer's data and the parameters, and nothing checks them at run
 * time. Parameters may be left out where their type admits `undefined`, as with `void` or no type
 * at all. `ReportBluetoothLog` works out `silent` on each call: a first try is silent when logged
 * out and not when logged in, while a retry is silent either way. Its second argument, if given,
 * replaces the whole default and so must carry `isRetry`.
 */
export const device = {
  BindDevice: post<void, { deviceCode: string, identifier: string, mac?: string, watchName?: string }>('/customer/user/deviceBind'),
  BindDeviceBySn: post('/customer/device/bind'),
  DeleteDevice: get('/customer/user/deleteHistoryDevice'),
  FindDeviceBySn: post<SnDeviceInfo | null, { sn: string }>('/customer/device/findDeviceBySn'),
  GetBindDeviceList: post<BoundMeter[] | null, { deviceType: MeterKind }>('/customer/device/bindList'),
  GetInfraredRecordCount: get<number | null>('/customer/infraredDeviceRecord/findUserRecordCount'),
  // Asked on every new link, without a word to the user.
  GetWatchVersion: post<{ versionCode?: string, url?: string } | null, { versionCode: string, deviceType: string }>('customer/version/getWatchVersion', { custom: { loading: false, silent: true } }),
  Lite4GHrAlarmSetting: get<void, Lite4GRangeHeartRateWarning & { hrState: number }>('lite/lite4G/ymHeartAlarmSetting'),
  Lite4GHrSetting: get<void, Omit<Lite4GHeartRateWarning, 'remindCount'> & { times: number }>('lite/lite4G/heartRateSetting'),
  Lite4GSetting: get<void, { type: Lite4GSettingType, state: number }>('lite/lite4G/lite4GSetting'),
  Lite4GSportSetting: get<void, { state: number, value: number }>('lite/lite4G/sportSetting'),
  // A phone without a network tries again every ten seconds: the user is told once.
  ReportBluetoothLog: (batch: BluetoothLogBatch, { isRetry } = { isRetry: false }) =>
    client.post<null>('/internaltest/watchTest', batch, { custom: { loading: false, noShowErrorToast: true, silent: isRetry || !isLogin(), skipAuthRedirect: true } }),
  /** Answers with the id of the report. */
  SaveBodyFatRecord: post<number, BodyFatMeasurement>('/customer/device/savePbfRecord'),
  Screen4GLightSetting: get<void, { type: number, state: 0 }>('lite/lite4G/lightSetting'),
  Screen4GSetting: get<void, { type: number, state: 0 }>('lite/lite4G/screenSetting'),
  /** The file is the wearer's signature. */
  SmsSettingClose: (formData: { type: number, state: 0 }, filePath: string) => client.upload<void>('/customer/smsInform/setting', { filePath, formData }),
  /** By type, and on at 1. */
  SmsSettingList: get<Record<number, Lite4GState> | null, void>('customer/smsInform/list'),
  SmsSettingOpen: postForm<void, { type: number, state: 1 }>('/customer/smsInform/setting'),
  UnbindDevice: get<boolean>('/customer/user/unbind'),
  UnbindDeviceBySn: post('/customer/device/unBind'),
  UseMedicineSetting: post<void, { medicationList: Lite4GMedicineReminder[] }>('lite/lite4G/useMedicineSetting'),
  WearManagerList: get<Lite4GSettings | null, void>('lite/lite4G/list'),
}
