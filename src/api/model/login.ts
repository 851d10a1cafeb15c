/*
 * Defines the sign-in and registration calls that ApiModel exposes as login. Two factories turn
 * each path into a function, and the type arguments fix first the answer and then the params.
 * Nothing is sent until a page calls an entry.
 */
import type { InviteStoreEntry, LoginAnswer, RegisterForm, UserSettings } from '@/domain/account/user'
import { createEndpoints } from '../endpoints'

/**
 * main.ts calls createEndpoints with no options, so don't assume that leaving out the params works
 * alike in both modules.
 */
const { get, post } = createEndpoints({ missingParams: {} })

/**
 * Entries without type arguments, such as GetUserInfoByPhone, leave the shape of params and answer
 * to the caller.
 */
export const login = {
  CodeLogin: get<LoginAnswer, { phone: string, code: string, appId: string, appid?: string }>('/customer/phone/login'),
  GetOpenid: get<string, { appId: string, code: string }>('/customer/weixin/getOpenId'),
  GetOrgByAuthCode: get('/customer/findOrgByAuthCode'),
  GetStoreListByAppId: get('/customer/findOrgListByAppId'),
  GetStoreListByInviteCodeAndPhone: get<InviteStoreEntry[], { type: number, obj: string }>('/customer/findOrgList'),
  GetUserInfoByPhone: post('/customer/wxQuickLogin'),
  GetUserPoints: get('/customer/integral/getUserIntegral'),
  GetUserRights: get('/customer/sign/service/userServiceCode'),
  GetUserSettings: get<UserSettings>('/customer/index/setup'),
  OneKeyLogin: post<LoginAnswer, { token: string, appId: string }>('/customer/appQuickLogin '), // The back end registered this path with the blank.
  PasswordLogin: post<LoginAnswer, { phone: string, userPwd: string, appId: string }>('/customer/login'),
  RegisterAccount: post<LoginAnswer, RegisterForm & { appId: string }>('/customer/register'),
  SendCode: get<void, { phone: string, type?: 'register' }>('/customer/smsCode'),
}
