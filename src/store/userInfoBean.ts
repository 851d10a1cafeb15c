import type { UserInfoBean } from '@/domain/account/user'
import { ApiModel } from '@/api/model'
import { watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { globalData } from './globalData'

export function storeUserInfoBean(bean: UserInfoBean) {
  storage.set('userInfoBean', JSON.stringify(bean))
  storage.set('sex', Number.parseInt(bean.user?.sex) || undefined)
  globalData.userInfo = bean
}

/** Loads the signed-in user's settings and keeps them for `readUserInfoBean`. The home and mine tabs do it at every show. */
export async function loadUserInfoBean() {
  const session = watchSession()
  const answer = await ApiModel.main.getUserSetting()
  if (session.isUnchanged() && answer.data)
    storeUserInfoBean(answer.data)
  return answer
}
