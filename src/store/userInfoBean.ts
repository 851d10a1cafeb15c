import type { UserInfoBean } from '@/domain/account/user'
import { storage } from '@/utils/storage'
import { globalData } from './globalData'

/** Only the user store calls this, together with its own copy of the profile. */
export function storeUserInfoBean(bean: UserInfoBean) {
  storage.set('userInfoBean', JSON.stringify(bean))
  storage.set('sex', Number.parseInt(bean.user?.sex) || undefined)
  globalData.userInfo = bean
}
