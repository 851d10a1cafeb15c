/*
 * Gives out a token for the video doctor and serves the page that reads it. The page shows the
 * doctor only for a token with the shared prefix; without one it says that the login has lapsed.
 */
import type { Routes } from '~demo/server/endpoint'
import type { Document } from '~demo/server/hosted/layout'
import { prose } from '~demo/server/data/prose'
import { requireOwnNumber } from '../rights/equity'
import { healthCardOf } from './healthCards'

const TOKEN_START = 'video-doctor-'

export const videoDoctor: Routes = {
  'POST customer/equity/getToken': ({ user, params }) => {
    // The holder of a card can be someone other than the user, so the number on the user's card is
    // accepted without `requireOwnNumber`.
    if (params.thirdUserId !== healthCardOf(user)?.idCard)
      requireOwnNumber(user, params.thirdUserId)
    return { token: `${TOKEN_START}${user.id}` }
  },
}

/** Stands in for the service that the rights record names. */
export function videoDoctorPage(token = ''): Document {
  return token.startsWith(TOKEN_START)
    ? { title: '视频医生', banner: { icon: 'stethoscope', subtitle: '在家就能见到医生' }, body: prose(`
        今天值班的是全科医生周敏，8:00 到 22:00 都可以呼叫。
        - 先说最不舒服的地方，和它开始的时间。
        - 把正在吃的药放在手边。
        > 演示环境里没有真的医生。情况紧急请拨打 120。`) }
    : { title: '视频医生', body: '<p>登录已失效，请返回后重新打开。</p>' }
}
