import { createEndpoints } from '../endpoints'

const { get, post } = createEndpoints({ missingParams: {} })

export const login = {
  CodeLogin: get('/customer/phone/login'),
  GetOpenid: get('/customer/weixin/getOpenId'),
  GetOrgByAuthCode: get('/customer/findOrgByAuthCode'),
  GetStoreListByAppId: get('/customer/findOrgListByAppId'),
  GetStoreListByInviteCodeAndPhone: get('/customer/findOrgList'),
  GetUserInfoByPhone: post('/customer/wxQuickLogin'),
  GetUserPoints: get('/customer/integral/getUserIntegral'),
  GetUserRights: get('/customer/sign/service/userServiceCode'),
  GetUserSettings: get('/customer/index/setup'),
  OneKeyLogin: post('/customer/appQuickLogin '), // The back end registered this path with the blank.
  PasswordLogin: post('/customer/login'),
  RegisterAccount: post('/customer/register'),
  SendCode: get('/customer/smsCode'),
}
