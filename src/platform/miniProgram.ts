import { getPhoneProfile } from '#phone/profile'

interface WeixinService {
  launchMiniProgram?: (target: { id: string, path: string }, success: (result: unknown) => void, fail: (failure: unknown) => void) => void
}

/**
 * Opens the released version of a mini-programme. The error's message names the step that failed.
 * `extraData` arrives only from inside WeChat: the apps' way there has no room for it.
 */
export function launchMiniProgram(id: string, path: string, extraData?: object): Promise<void> {
  return getPhoneProfile().uniPlatform === 'mp-weixin' ? launchInsideWeChat(id, path, extraData) : launchThroughShareService(id, path)
}

function launchInsideWeChat(appId: string, path: string, extraData?: object) {
  return new Promise<void>((resolve, reject) => {
    uni.navigateToMiniProgram({ appId, path, extraData, envVersion: 'release', success: () => resolve(), fail: ({ errMsg }) => reject(new Error(errMsg)) })
  })
}

async function launchThroughShareService(id: string, path: string) {
  if (typeof plus === 'undefined')
    throw new Error('plus undefined')

  const services = await new Promise<PlusShareShareService[]>((resolve, reject) => {
    plus.share.getServices(resolve, () => reject(new Error('openQRCodeModal4')))
  })
  const weixin = services.find(service => String(service.id) === 'weixin') as WeixinService | undefined
  if (!weixin?.launchMiniProgram)
    throw new Error('openQRCodeModal2')

  console.log('小程序')
  await new Promise((resolve, reject) => {
    weixin.launchMiniProgram!({ id, path }, resolve, (failure) => {
      console.error('打开失败', failure)
      reject(new Error('openQRCodeModal3'))
    })
  })
}
