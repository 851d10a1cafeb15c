import { buildUrl, withoutQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { launchMiniProgram } from '#phone/miniProgram'
import { getPhoneProfile } from '#phone/profile'

interface JumpOptions {
  appId?: string
  path?: string
  scene?: string
  query?: object
  qrUrl?: string
}

const SYSTEMS_WITH_WECHAT = ['ios', 'macOS', 'harmonyos', 'android']

/** Opens a WeChat mini-programme. Nothing waits for it: a failure is logged and shown here. */
function jumpToMiniProgram({ appId = '', path = 'pages/index/index', scene = '', query = {}, qrUrl = '' }: JumpOptions = {}) {
  const { osName } = getPhoneProfile()
  if (!SYSTEMS_WITH_WECHAT.includes(osName))
    return
  console.log('App 内跳转', osName)
  console.log('appJumpInApp', JSON.stringify({ appId, path: withoutQuery(path) }))
  launchMiniProgram(appId, buildUrl(path, scene ? { ...query, scene } : query)).then(
    () => console.log('小程序打开成功'),
    (reason: Error) => {
      console.log(reason.message)
      console.log('展示二维码', withoutQuery(qrUrl || `${appId} ${path}`))
      toast('暂时无法打开微信小程序，请稍后重试')
    },
  )
}

export const miniJump = { jumpToMiniProgram }
