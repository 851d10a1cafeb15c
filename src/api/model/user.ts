/*
 * Declares the back-end calls about a user: sign-in by token, settings, phone and password
 * changes, bound devices, location sharing, and fall and geofence warnings. Entries join an HTTP
 * method and a path with the types of the answer and of the parameters, and callers reach them
 * through the one exported object. The login by token also carries a flag that keeps the request
 * client from passing its answer's code to the session handler.
 */
import type { Paged } from '../types'
import type { LocationSwitch, PasswordChange, PhoneChange } from '@/domain/account/account'
import type { BodyData } from '@/domain/account/body'
import type { LoginAnswer, UserConfigAndLimit, UserSettings, WelcomeInfo } from '@/domain/account/user'
import type { UserBindDevices, WatchDeviceEntry } from '@/domain/devices/deviceList'
import type { AlarmQuery, FallWarningSettings, GuardActivationInfo, GuardedMember, WarningRecord } from '@/domain/safety/guarding'
import { createEndpoints, encoded } from '../endpoints'

/**
 * Both helpers come from one call, so the missingParams setting is shared by the get and the post
 * entries below.
 */
const { get, post } = createEndpoints({ missingParams: {} })

/**
 * The first type argument describes the answer, the second what the caller passes. A null in the
 * answer makes callers handle an empty result, and Partial makes them check single fields. Types
 * are gone at run time, so they do not check what the server really sends. The welcome path is a
 * function because the id is a segment of the path.
 */
export const user = {
  DeleteUserHistoryDevice: get('/customer/user/deleteHistoryDevice'),
  GetFallWarningInfo: post<FallWarningSettings | null, { targetUserId: number }>('/v2/user/my/wearingmanagement/fall/info'),
  GetGeofenceAlarmList: post<Partial<Paged<WarningRecord>> | null, AlarmQuery>('/v2/user/my/wearingmanagement/geofence/alarm/list'),
  GetGeofenceFamilyList: post<GuardedMember[] | null>('/v2/user/my/wearingmanagement/geofence/family/list'),
  GetUserActivateInfo: post<GuardActivationInfo | null, { targetUserId: number }>('/v2/user/my/wearingmanagement/geofence/user/info'),
  GetUserBindDeviceDetail: post<Partial<WatchDeviceEntry> | null>('/customer/user/getUserDeviceInfo'),
  GetUserBindDevices: post<UserBindDevices | null, { userId?: number }>('/customer/user/getUserDeviceList'),
  GetUserConfigAndLimit: get<UserConfigAndLimit, { type: number, userId?: number, butlerId?: number, version: number }>('/butler/getVersion'),
  // Its refusal is about the link that brought the token, not about the session.
  GetUserInfoByToken: post<LoginAnswer, { authId: string, authToken: string, appId: string }>('/customer/user/getUserInfoByToken', { custom: { skipAuthRedirect: true } }),
  GetUserSettings: get<UserSettings, { id?: number | string } | undefined>('/customer/index/setup'),
  GetWatchLocationStatus: get('/customer/user/findlocationSwitch'),
  GetWeixinAccountBasicinfo: post('/weixin/basicinfo/getWeixinAccountBasicinfo'),
  GetWelcomeInfo: get<WelcomeInfo | null, { id: number }>(({ id }) => encoded`customer/index/welcome/${id}`),
  OpenCloseWatchLocationAuth: post<void, LocationSwitch>('/customer/user/locationSwitch'),
  SaveFallWarningInfo: post<void, FallWarningSettings>('/v2/user/my/wearingmanagement/fall/save'),
  SaveUserBaseInfo: post<void, Omit<BodyData, 'weight'> & { id?: number }>('/customer/device/saveUserBaseInfo'),
  SendUpdatePasswordSmsCode: get<void, { phone: string }>('/customer/getPwdSms'),
  SignOut: get<void, { id?: number }>('/customer/logoutUser'),
  UpdateBindPhone: get<void, PhoneChange>('/customer/updatePhone'),
  UpdateUserPassword: get<void, PasswordChange>('/customer/updatePwd'),
}
