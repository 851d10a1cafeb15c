import { isLogin, readUserInfoBean } from '@/utils/session'
import { getStorageOr } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { launchMiniProgram } from '#phone/miniProgram'

/** An organisation may sell through a mini-programme of its own in place of our mall. */
export const OWN_MALL = '1'
export const EXTERNAL_MALL = '2'

export function mallKind() {
  return String(getStorageOr('goodsType', OWN_MALL))
}

/** Never rejects: most failures are the user declining to leave. */
export async function openExternalMall() {
  if (!isLogin())
    return
  const user = readUserInfoBean()?.user
  const visitor = { phone: user?.phone ?? '', avatar: user?.avatarUrl ?? '', nickname: user?.name ?? '' }
  await launchMiniProgram(getStorageOr('shopAppId', ''), getStorageOr('shopUrl', ''), visitor).catch(({ message }: Error) => {
    console.warn('商城打开失败', message)
    if (message === 'navigateToMiniProgram:fail invalid appid')
      toast('appId有误')
  })
}
