import { launchMiniProgram } from '#phone/miniProgram'
import { toast } from './toast'

/** Opens another mini-programme, and tells the user when that fails. Never wait for it: in the apps, WeChat may not answer a launch that went well. */
export async function openMiniProgram(appId: string, path = '', extraData?: object) {
  try {
    await launchMiniProgram(appId, path, extraData)
  }
  catch (error) {
    const { message } = error as Error
    console.warn('小程序打开失败', message)
    if (message.includes('invalid appid'))
      toast('appId有误', { icon: 'error' })
    else if (!message.includes('cancel'))
      toast('暂时无法打开微信小程序，请稍后重试')
  }
}
